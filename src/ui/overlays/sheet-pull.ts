const fastEnough = 0.5

const isScrolledDown = (from: EventTarget | null, sheet: HTMLElement) => {
  for (let part = from as Element | null; part && sheet.contains(part); part = part.parentElement)
    if (part.scrollTop > 0) return true
  return false
}

/** Lets a sheet follow the finger downwards. Let go low or fast, it closes; otherwise it springs back. */
export class SheetPull {
  private startX = 0
  private startY = 0
  private lastY = 0
  private lastTime = 0
  private speed = 0
  private way: 'unknown' | 'pull' | 'other' = 'other'

  constructor(
    private readonly sheet: HTMLElement,
    private readonly veil: HTMLElement,
    /** False when the sheet stays. */
    private readonly close: () => boolean,
  ) {
    sheet.addEventListener('touchstart', this.onStart, { passive: true })
    sheet.addEventListener('touchmove', this.onMove, { passive: false })
    sheet.addEventListener('touchend', this.onEnd)
    sheet.addEventListener('touchcancel', this.onEnd)
  }

  private readonly onStart = ({ touches, target, timeStamp }: TouchEvent) => {
    const touch = touches[0]
    if (!touch || touches.length > 1 || isScrolledDown(target, this.sheet)) {
      this.way = 'other'
      return
    }
    this.way = 'unknown'
    this.startX = touch.clientX
    this.startY = touch.clientY
    this.lastY = touch.clientY
    this.lastTime = timeStamp
    this.speed = 0
  }

  private readonly onMove = (event: TouchEvent) => {
    const touch = event.touches[0]
    if (!touch || this.way === 'other') return
    const down = touch.clientY - this.startY
    if (this.way === 'unknown') this.way = down > Math.abs(touch.clientX - this.startX) ? 'pull' : 'other'
    if (this.way === 'other') return
    event.preventDefault()
    this.speed = (touch.clientY - this.lastY) / Math.max(1, event.timeStamp - this.lastTime)
    this.lastY = touch.clientY
    this.lastTime = event.timeStamp
    this.moveTo(Math.max(0, down))
  }

  private readonly onEnd = () => {
    if (this.way !== 'pull') return
    this.way = 'other'
    const isLow = this.lastY - this.startY > this.sheet.offsetHeight / 3
    if ((isLow || this.speed > fastEnough) && this.close()) return
    this.sheet.style.transition = 'transform 200ms ease-out'
    this.moveTo(0)
  }

  private moveTo(down: number) {
    if (down > 0) this.sheet.style.transition = ''
    this.sheet.style.transform = down > 0 ? `translateY(${down}px)` : ''
    this.veil.style.opacity = down > 0 ? String(1 - down / this.sheet.offsetHeight) : ''
  }
}
