import { branchesNear } from './branches'
import { placeWithId } from './places'
import type { Trader, World } from './world'

/**
 * The demo's traders have two accounts each. Of their counterparties, whoever was paid online has one, and most others:
 * one is there to be asked for his.
 */
export function openAccounts(world: World, traders: readonly Trader[]) {
  const paidOnline = world.payments.filter(({ type, laId }) => type !== 'record' && laId)
  const payees = new Set(paidOnline.map(({ laId }) => laId))
  const parties = traders.flatMap((trader) => world.partiesOf(trader)).filter((party) => !traders.includes(party))
  const owners = [...traders, ...traders, ...parties.filter(({ id }, index) => index % 3 !== 2 || payees.has(id))]
  for (const [index, owner] of owners.entries()) {
    const isPrimary = owners.indexOf(owner) === index
    world.bankAccounts.push({
      id: String(world.nextId()),
      ownerId: owner.id,
      holderName: owner.name,
      number: String(30_114_250_000 + index * 7_919_357),
      ifscCode: branchesNear(placeWithId(owner.placeId))[isPrimary ? 0 : 1]!,
      isPrimary,
      creatorRole: owner.role || 'la',
    })
  }
  for (const payment of paidOnline) payment.account = world.bankAccounts.find(({ ownerId }) => ownerId === payment.laId)
}
