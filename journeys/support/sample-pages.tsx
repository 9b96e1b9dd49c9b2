/*
 * Renders the app and then opens a first sample page with depth 1. Its buttons open the same page
 * one level deeper, a sheet, or a page around an iframe, or give `holdBack` a promise. Each page
 * shows its depth in the heading, which tells stacked copies apart.
 */
import { render } from 'preact'
import { App } from '../../src/app'
import { holdBack } from '../../src/core/back-hold'
import { openScreen } from '../../src/navigation/open-screen'
import { openSheet } from '../../src/ui/overlays/open-overlay'
import { BaseScreen } from '../../src/ui/pages/base-screen'

/** A page that opens everything a page can open. */
class SamplePage extends BaseScreen<{ depth: number }> {
  private readonly actions = {
    page: () => openScreen(async () => SamplePage, { depth: this.props.depth + 1 }),
    sheet: () => openSheet(<p id="sheet">Sheet</p>),
    frame: () => openScreen(async () => ForeignPage, {}),
    // The promise stays open until `window.endSending()` is called. Another tap puts a new
    // function in its place, which ends only the newer promise.
    send: () => holdBack(new Promise((resolve) => Object.assign(window, { endSending: resolve }))),
  }

  override getBody() {
    return (
      <div style={{ height: '3000px' }}>
        <h1>Page {this.props.depth}</h1>
        <input aria-label="Note" />
        {Object.entries(this.actions).map(([name, open]) => (
          <button key={name} type="button" onClick={open}>
            {name}
          </button>
        ))}
      </div>
    )
  }
}

class ForeignPage extends BaseScreen {
  override getBody() {
    return (
      <>
        <h1>Foreign</h1>
        <button type="button" onClick={this.performBack}>
          arrow
        </button>
        <iframe title="Foreign" src="/foreign/1" />
      </>
    )
  }
}

render(<App />, document.getElementById('app')!)
openScreen(async () => SamplePage, { depth: 1 })
