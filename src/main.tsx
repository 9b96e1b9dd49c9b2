import { render } from 'preact'
import { App } from './app'
// Whoever starts for the first time waits for every file: his first page comes with the app.
import './features/login/language-screen'
import { startUp } from './features/start/start-up'
import './styles.css'

render(<App />, document.getElementById('app')!)
void startUp()
