import { computed } from '@preact/signals'
import { lookUpParty, partyNews } from '../../backend/counterparties/party-news'
import { type Debt, PaymentReminder } from '../../backend/counterparties/payment-reminder'
import { getDues, mergeParties, type UserAgentModel } from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { Happening } from '../../core/happening'
import { additions } from '../../core/loading/changes'
import { Loadable } from '../../core/loading/loadable'
import { isPayable } from '../../core/money'
import { mapOutcome, type Outcome } from '../../core/outcome'
import type { PartyDetailsProps } from '../../navigation/party-intents'

/** Where the trader stands with one counterparty. */
export class PartyDetailsController {
  readonly party = new Loadable(() => this.load())
  /** The back end doesn't know him as a counterparty, and says so. */
  readonly unknown = new Happening<string>()
  /** The trader has come here to pay him. */
  readonly paymentWanted = new Happening<UserAgentModel>()
  readonly reminder = new PaymentReminder()
  private startsPayment: boolean | undefined

  constructor(private readonly opener: PartyDetailsProps) {
    this.party.value.value = opener.party
    this.startsPayment = opener.startsPayment
  }

  /** As his list has it until he himself has told it. */
  readonly dues = computed(() => this.party.value.value && getDues(this.party.value.value))

  /** Where nobody has told what is due, his unpaid orders show it. */
  readonly isPaymentDue = computed(() => {
    const { isLoading, failure } = this.party
    if (this.dues.value === '') return !isLoading.value && !failure.value
    return isPayable(this.dues.value)
  })

  /** What is learned of him on a page above, as when a payment ends or an order is added. Returns the way to stop. */
  readonly followNews = () => {
    const stops = [
      partyNews.listen(({ partyId, change }) => {
        const party = this.party.value.peek()
        if (party && partyId === this.opener.partyId) this.party.value.value = change(party)
      }),
      additions.listen(({ added, answers }) => {
        if (added === 'order') answers.push(lookUpParty(this.opener.partyId))
      }),
    ]
    return () => {
      for (const stop of stops) stop()
    }
  }

  private async load(): Promise<Outcome<UserAgentModel>> {
    if (getUserRoleEnum() === 'la') void this.reminder.check(this.debt)
    const { partyId, party } = this.opener
    const outcome = mapOutcome(await lookUpParty(partyId), (answer) => mergeParties(party, answer))
    if (outcome.status === 'done') {
      const dues = getDues(outcome.value)
      if (this.startsPayment && (dues === '' || isPayable(dues))) this.paymentWanted.emit(outcome.value)
      this.startsPayment = false
    }
    if (outcome.status !== 'refused' || this.party.value.peek()) return outcome
    this.unknown.emit(outcome.message)
    return { status: 'ended' }
  }

  private get debt(): Debt {
    const isManagedClient = this.party.value.peek()?.isManagedClient === true
    return { buyerId: this.opener.partyId, orderId: null, isManagedClient }
  }

  /** Asks a buyer for all that he owes. If that is refused, he has paid or was asked elsewhere. */
  readonly remind = async () => {
    const outcome = await this.reminder.run(this.debt)
    if (outcome?.status === 'refused') void this.party.reload()
    return outcome
  }
}
