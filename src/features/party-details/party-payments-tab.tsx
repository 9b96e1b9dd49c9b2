/*
 * Shows the payments with one counterparty as a paged list inside a tab. The list loads when the
 * tab is ready and again when the sort header turns it round, both through one shared history.
 * This tab doesn't override follow, so it starts no listeners of its own for news.
 */
import { getPaymentsWithCounterparty } from '../../backend/counterparties/party-payments'
import type { PaymentModel } from '../../backend/orders/payment-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { goToPayment } from '../../navigation/payment-intents'
import { fill } from '../../texts/fill'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { PaymentRow } from '../../ui/cards/payment-row'
import { EmptyView } from '../../ui/lists/empty-view'
import { PagedListView } from '../../ui/lists/paged-list-view'
import { EmptyPayments } from '../../ui/pictures/empty-payments'
import { PartyHistory } from './party-history'
import { PartyTab } from './party-tab'
import { SortHeader } from './sort-header'

/** What was paid between the trader and a counterparty. */
export class PartyPaymentsTab extends PartyTab {
  private readonly history = new PartyHistory(this.props.party.userId, {
    name: 'payments',
    getPage: getPaymentsWithCounterparty,
    // Not paymentId, which can be empty: two such rows would then have the same key.
    keyOf: ({ rowId }: PaymentModel) => rowId,
  })

  override onScreenReady() {
    // Not awaited: the list view draws from the list itself, so nothing here needs the result.
    void this.history.list.reload()
  }

  /** One whose id the list doesn't name can only be read here. */
  private readonly drawPayment = (payment: PaymentModel) =>
    payment.paymentId ? (
      <Pressable
        class="block w-full text-left"
        id={`payment_${payment.paymentId}`}
        onTap={() => goToPayment(payment.paymentId, { sourcePage: 'agent_details' })}
      >
        <PaymentRow payment={payment} />
      </Pressable>
    ) : (
      <PaymentRow payment={payment} />
    )

  override getBody() {
    // The empty text depends on the trader's role: an 'la' reads that the buyer has paid nothing,
    // a 'ca' gets the general wording.
    return (
      <PagedListView
        list={this.history.list}
        header={<SortHeader history={this.history} one="payment" many="labelPayments" />}
        empty={
          <EmptyView
            picture={<EmptyPayments />}
            message={fill(
              getString(getUserRoleEnum() === 'la' ? 'noPaymentsFromBuyer' : 'noPaymentsEmpty'),
              this.props.party.firstName,
            )}
          />
        }
      >
        {this.drawPayment}
      </PagedListView>
    )
  }
}
