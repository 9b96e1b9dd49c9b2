import type { CreationForm } from '../../core/once/creation-form'
import type { AnyPage } from '../../navigation/page-stack'
import { isFilledIn } from '../../navigation/until-quiet'
import { askToLeavePage } from '../overlays/question-dialog'

type Form = Pick<CreationForm<never, never>, 'state'>

/**
 * Goes back from a form that is one page: what he has filled in would be lost with it, so he is asked first. What he has
 * sent may exist, and is left as the screen says.
 */
export async function leaveForm(page: AnyPage, form: Form | undefined, leaveSent: () => void = page.close) {
  if (form && form.state.peek() !== 'new') return leaveSent()
  if (!isFilledIn(page) || (await askToLeavePage())) page.close()
}
