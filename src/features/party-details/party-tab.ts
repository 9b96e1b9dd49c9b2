import type { UserAgentModel } from '../../backend/records/user-agent-model'
import type { Happening } from '../../core/happening'
import { BaseScreen } from '../../ui/pages/base-screen'

export interface PartyTabProps {
  party: UserAgentModel
  /** What the two have done together may look different now. */
  renewed: Happening
}

/** A tab of a counterparty's page. It stays alive while another one is in front. */
export abstract class PartyTab extends BaseScreen<PartyTabProps> {
  protected override readonly ownsPage = false
  protected override readonly scrolls = false

  /** Follows what becomes of its rows elsewhere. Returns the ways to stop. */
  abstract follow(): readonly (() => void)[]

  override componentDidMount() {
    super.componentDidMount()
    this.untilGone(...this.follow())
  }

  override getScreenColor() {
    return ''
  }
}
