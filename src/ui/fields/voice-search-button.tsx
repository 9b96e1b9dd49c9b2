import { Mic } from 'lucide-preact'
import { Component } from 'preact'
import { isVoiceSearchAvailable, type VoiceSearchController } from '../../platform/voice-search'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { checkMicrophone } from '../overlays/permission-dialog'

interface Props {
  /** The screen's own: it tells whether a search text was spoken. */
  controller: VoiceSearchController
  onResult: (words: string) => void
}

/** The microphone of a search bar. While it listens, a ring around it follows the voice. */
class VoiceSearchButton extends Component<Props> {
  private isGone = false

  override componentWillUnmount() {
    this.isGone = true
    this.props.controller.stopListening()
  }

  private readonly listen = async () => {
    const isAllowed = await checkMicrophone(getString('pleaseGiveMicrophonePermissions'))
    if (isAllowed && !this.isGone) this.props.controller.startListening(this.props.onResult)
  }

  override render({ controller: { isListening, soundLevel } }: Props) {
    return (
      <span
        class="flex rounded-full bg-white transition-shadow"
        style={{ boxShadow: `0 0 0.2px ${soundLevel.value}px #0000000a` }}
      >
        <Pressable
          class={`flex size-10 items-center justify-center rounded-full ${isListening.value ? 'bg-green text-white' : 'text-green'}`}
          label={getString('searchText')}
          id="ivVoiceSearch"
          onTap={this.listen}
        >
          <Mic size={24} strokeWidth={1.5} />
        </Pressable>
      </span>
    )
  }
}

/** The microphone where the operator has switched it on and the browser can listen, else nothing. */
export const getVoiceSearchView = (isEnabled: boolean, props: Props) =>
  isEnabled && isVoiceSearchAvailable() ? <VoiceSearchButton {...props} /> : null
