/*
 * Draws the section with a real controller and a prepared answer to the credit check, and compares
 * the credit card's text and sign while the check is open, refused or failed.
 */
import { render } from 'preact'
import { expect, test, vi } from 'vitest'
import { readOrder } from '../../backend/orders/order'
import { type CreditCheck, checkCredit } from '../../backend/payments/live-payment'
import { done, type Outcome } from '../../core/outcome'
import { switchLanguage } from '../../texts/localization'
import { LiveController } from './live-controller'
import { NewPayment } from './new-payment'
import { WayToPaySection } from './way-to-pay'

vi.mock('../../backend/payments/live-payment', () => ({ checkCredit: vi.fn() }))

/**
 * Never settles, which keeps the check open for the whole test.
 */
const never = new Promise<never>(() => {})

test.each<[string, Promise<Outcome<CreditCheck>>, text: string, isRefused: boolean]>([
  ['it is being asked', never, '', false],
  ['he may not', Promise.resolve(done({ isAllowed: false, creditLeft: 0, reason: 'Not enough' })), 'Not enough', true],
  ['no answer came', Promise.resolve({ status: 'failed' }), 'Try Again', false],
])(
  'a red sign stands at the credit way only once he may not pay by it: %s, it says "%s"',
  async (_, answer, text, isRefused) => {
    await switchLanguage('en')
    vi.mocked(checkCredit).mockReturnValue(answer)
    const order = readOrder({ order_id: '7', total_amount: '9000', unsettled_amount: '9000' })
    const controller = new LiveController(new NewPayment({ source: 'order_detail', order }))
    // Not awaited, as the first row would wait forever.
    void controller.checkCredit()
    const host = document.createElement('div')
    render(<WayToPaySection controller={controller} />, host)
    const credit = host.querySelector('[data-testid=pay_credit]')
    // The answer arrives after the first drawing, so the text is waited for. The row's text
    // follows the title without a space, and with 0 credit left no amount stands between them.
    await vi.waitFor(() => expect(credit?.textContent).toBe(`Zorvi Credit${text}`))
    // Only the restricted look brings this class; the reason is red by another one.
    expect(credit?.querySelector('.fill-red') !== null).toBe(isRefused)
  },
)
