import { getString } from '../../texts/localization'
import { BottomButton } from './button'

/** At the foot of a step that leads to the next. */
export const ContinueButton = (props: { isEnabled?: boolean; onTap: () => unknown }) => (
  <BottomButton id="btnContinue" title={getString('continue')} {...props} />
)
