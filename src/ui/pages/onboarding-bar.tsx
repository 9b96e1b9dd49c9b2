import { Languages, Phone } from 'lucide-preact'
import type { ComponentProps } from 'preact'
import { languageSheetIntent } from '../../navigation/language-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { openPhoneDialog } from '../overlays/phone-dialog'
import { ToolBar } from './tool-bar'
import { ToolBarPill } from './tool-bar-action'

interface Props extends ComponentProps<typeof ToolBar> {
  /** As the events name it. */
  screen: string
  onLanguageTap?: () => unknown
}

const icon = { size: 18, strokeWidth: 1.5, class: 'shrink-0' }

/** The bar of every screen before the home screen: help and another language are always at hand. */
export const OnboardingBar = ({ screen, onLanguageTap = () => languageSheetIntent(screen), ...bar }: Props) => {
  const askForHelp = () => {
    sendGlobalEvent('app_help', 'CLICK', { screen })
    openPhoneDialog(screen)
  }
  return (
    <ToolBar
      color="white"
      hasShadow={false}
      searchLook="pill"
      {...bar}
      actions={
        <>
          <ToolBarPill
            id="ivCallHelp"
            icon={<Phone {...icon} />}
            title={getString('help')}
            label={getString('help')}
            onTap={askForHelp}
          />
          <ToolBarPill
            id="ivLang"
            icon={<Languages {...icon} />}
            title={getString('languageText')}
            label={`${getString('languageText')}, ${getString('select_language')}`}
            onTap={onLanguageTap}
          />
        </>
      }
    />
  )
}
