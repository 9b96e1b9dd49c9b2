import { showSnackBar } from '../../core/messages'
import type { CreationForm } from '../../core/once/creation-form'
import { currentSession } from '../../core/session'
import type { AnyPage } from '../../navigation/page-stack'
import { getString, type TextKey } from '../../texts/localization'

type Form = Pick<CreationForm<never, never>, 'leave' | 'isUnfinished'>

const forms = new WeakMap<AnyPage, Form>()

/**
 * Ends a form with its page. What he leaves unfinished exists all the same, and whichever way he leaves it he reads that,
 * and what it lacks: else he makes it again, or takes it for complete.
 */
async function leaveWithPage(page: AnyPage, form: Form, existence: TextKey) {
  const session = currentSession()
  await page.closed
  form.leave()
  if (form.isUnfinished && !session.isOver) showSnackBar(getString(existence), 5)
}

/** Begins the form of a screen's page. Where that couldn't be drawn and he tries again, it goes on with the same form. */
export function beginForm<Begun extends Form>(
  { context }: { context: AnyPage | undefined },
  begin: () => Begun,
  existence: TextKey,
): Begun {
  const page = context!
  const begun = forms.get(page)
  if (begun) return begun as Begun
  const form = begin()
  forms.set(page, form)
  void leaveWithPage(page, form, existence)
  return form
}
