import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { BaseScreen } from '../../ui/pages/base-screen'

export interface PartyTabProps {
  party: UserAgentModel
}

/** A tab of a counterparty's page. It stays alive while another one is in front. */
export abstract class PartyTab extends BaseScreen<PartyTabProps> {
  protected override readonly ownsPage = false
  protected override readonly scrolls = false

  /** Follows what becomes of its rows elsewhere. Returns the ways to stop. */
  follow(): readonly (() => void)[] {
    return []
  }

  override componentDidMount() {
    super.componentDidMount()
    this.untilGone(...this.follow())
  }

  override getScreenColor() {
    return ''
  }
}
