import { render } from 'preact'
import { App } from './app'
import { startUp } from './features/start/start-up'
import './styles.css'

render(<App />, document.getElementById('app')!)
void startUp()
