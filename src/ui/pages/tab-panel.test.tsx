/*
 * Renders two tabs under one parent and switches between them, reading from the document's focus
 * whether the new tab's heading was told. Each `show` draws into the same root, so the panels are
 * updated rather than mounted anew, which `componentDidUpdate` in `TabPanel` depends on.
 */
import { signal } from '@preact/signals'
import { render } from 'preact'
import { expect, test } from 'vitest'
import { SightContext } from '../../navigation/page-stack'
import { TabPanel } from './tab-panel'

test('whoever is led to another tab hears its name, unless he has chosen it there himself', () => {
  const tabs = ['Home', 'Orders']
  const show = (front: string) =>
    render(
      <SightContext.Provider value={signal(1)}>
        <section data-front={true}>
          {tabs.map((name) => (
            <TabPanel key={name} isInFront={name === front}>
              <h1>{name}</h1>
            </TabPanel>
          ))}
          <button type="button">Home</button>
        </section>
      </SightContext.Provider>,
      document.body,
    )
  // Drops the attributes of the first tag, so that only its name and contents are compared.
  const focused = () => document.activeElement?.outerHTML.replace(/ .*?>/, '>')
  show('Home')
  show('Orders')
  expect(focused()).toBe('<h1>Orders</h1>')
  show('Home')
  expect(focused()).toBe('<h1>Home</h1>')
  document.querySelector('button')!.focus()
  show('Orders')
  expect(focused()).toBe('<button>Home</button>')
  render(null, document.body)
})
