import { showToast } from '../../core/messages'
import type { CreationForm } from '../../core/once/creation-form'
import { currentSession } from '../../core/session'
import type { AnyPage } from '../../navigation/page-stack'
import { getString, type TextKey } from '../../texts/localization'

/**
 * Ends a form with its page. What he leaves unfinished exists all the same, and whichever way he leaves it he reads that:
 * else he makes it again.
 */
export async function leaveWithPage(
  page: AnyPage,
  form: Pick<CreationForm<never, never>, 'leave' | 'isUnfinished'>,
  existence: TextKey,
) {
  const session = currentSession()
  await page.closed
  form.leave()
  if (form.isUnfinished && !session.isOver) showToast(getString(existence))
}
