/*
 * Keeps the paged rows shared with one counterparty, together with the direction in which they are
 * sorted. The owner says how a page is fetched and what identifies a row. The direction is read
 * afresh for each page, so turning round means flipping the signal and loading again.
 */
import { signal } from '@preact/signals'
import { sortClickEvent } from '../../backend/counterparties/picker-events'
import type { getPartyOrders } from '../../backend/rest-client/counterparties'
import { getUserRoleEnum } from '../../core/app-preferences'
import { PagedList, type PageOf } from '../../core/loading/paged-list'
import type { Outcome } from '../../core/outcome'

type WithCounterparty = Parameters<typeof getPartyOrders>[0]

interface Source<Row> {
  name: 'orders' | 'payments'
  getPage: (which: WithCounterparty, rowsBefore: number) => Promise<Outcome<PageOf<Row>>>
  keyOf: (row: Row) => string
}

/** The orders or payments with one counterparty, newest first until the trader turns them round. */
export class PartyHistory<Row> {
  readonly isDescending = signal(true)
  readonly list: PagedList<Row>

  constructor(
    counterpartyId: string,
    private readonly source: Source<Row>,
  ) {
    const { name, getPage, keyOf } = source
    this.list = new PagedList(
      (page, rowsBefore) =>
        getPage(
          {
            counterpartyId,
            role: getUserRoleEnum(),
            page,
            sortType: this.isDescending.peek() ? 'descending' : 'ascending',
          },
          rowsBefore,
        ),
      { firstPage: 1, keyOf, holds: name === 'orders' ? 'order' : 'payment' },
    )
  }

  readonly turnRound = () => {
    // Flipped before the reload, whose requests read it: from true it goes to false, the pages are
    // asked for as 'ascending', and the event gets false.
    this.isDescending.value = !this.isDescending.peek()
    void this.list.reload()
    sortClickEvent(this.source.name, this.isDescending.peek())
  }
}
