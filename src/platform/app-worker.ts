/** The part of the app that also runs while it is closed. Built as `sw.js`. */
import './app-files-worker'
import './push-worker'
