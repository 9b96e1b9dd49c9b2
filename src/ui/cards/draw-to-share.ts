import { render, type VNode } from 'preact'
import { after } from '../../core/after'
import type { Outcome } from '../../core/outcome'
import { takeScreenShot } from '../../platform/share'

const patience = 3000

const nextFrame = () => new Promise((resume) => requestAnimationFrame(resume))

/** Waits for the pictures of a drawing. Those that don't come are left out. */
async function untilDrawn(place: HTMLElement) {
  const pictures = [...place.querySelectorAll('img')].map((picture) => picture.decode().catch(() => {}))
  await Promise.race([Promise.all(pictures), after(patience)])
  // A picture tells that it is there, and then its placeholder goes.
  await nextFrame()
  await nextFrame()
}

/** A picture of a component that stands on no page. It is as wide as the app. */
export async function drawToShare(view: VNode): Promise<Outcome<File>> {
  const place = document.createElement('div')
  place.className = 'absolute inset-x-0 top-0 -z-10 **:transition-none'
  place.inert = true
  document.getElementById('app')?.append(place)
  render(view, place)
  try {
    await untilDrawn(place)
    return await takeScreenShot(place)
  } finally {
    render(null, place)
    place.remove()
  }
}
