import { render } from 'preact'
import { App } from './app'
import { startUp } from './features/start/start-up'
import './styles.css'

// Needed at every start: it comes while the texts are on their way.
void import('./features/start/splash-screen').catch(() => {})
render(<App />, document.getElementById('app')!)
void startUp()
