/*
 * Shows a hint with two ways out: putting it off, which is kept in the component's own state, or
 * going on to add the number. Whether a number is missing isn't checked here, so the parent
 * decides when the hint is rendered.
 */
import { CircleAlert } from 'lucide-preact'
import { Component } from 'preact'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { addNumberIntent } from '../../navigation/party-intents'
import { getString } from '../../texts/localization'
import { TextButton } from '../buttons/button'

interface Props {
  party: UserAgentModel
}

/** Says what can't be done with a counterparty without his mobile number, and points up at where it is missing. */
export class MissingNumberHint extends Component<Props, { isPutOff: boolean }> {
  /**
   * Lives as long as this instance: mounted anew, the hint shows again.
   */
  override state = { isPutOff: false }

  private readonly putOff = () => this.setState({ isPutOff: true })

  /**
   * Leaves the state alone, so the hint stays until it is put off or the parent takes it away.
   */
  private readonly addNumber = () => addNumberIntent(this.props.party, { isFromAgentDetail: true })

  override render() {
    // Drawing nothing keeps the component mounted, and with it the choice.
    if (this.state.isPutOff) return null
    return (
      <div class="mr-4 ml-2 flex w-3/4 flex-col">
        <span class="mr-6 self-end border-x-3 border-x-transparent border-b-6 border-b-navy" />
        <div class="rounded bg-navy p-3 text-white">
          <p class="caption12ptRegular flex gap-2">
            <CircleAlert size={16} class="shrink-0" />
            {getString('mobile_number_required_text')}
          </p>
          <div class="mt-3 flex justify-end gap-2">
            <TextButton
              id="not_now"
              title={getString('not_now').toUpperCase()}
              onTap={this.putOff}
              class="text-white"
            />
            <TextButton
              id="add_now"
              title={getString('add_now').toUpperCase()}
              onTap={this.addNumber}
              class="text-green-line"
            />
          </div>
        </div>
      </div>
    )
  }
}
