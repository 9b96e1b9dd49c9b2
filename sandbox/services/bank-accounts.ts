/*
 * Lists, adds, ranks and removes traders' bank accounts, and looks up branches by IFSC code. The
 * accounts of all traders lie in one list in the world, where ownerId tells whose they are.
 * Listing and adding also reach the accounts of counterparties, through ownerOf; making primary
 * and removing go through withOwnAccount, which allows the owner alone.
 */
import { setTimeout as pause } from 'node:timers/promises'
import { getMapCheckedString } from '../../src/core/json-readers'
import { type Ask, done, forbidden, refused, type SandboxService } from '../service'
import { branchWithCode, ifscCodes, logoOf } from '../world/branches'
import type { BankAccount, Trader, World } from '../world/world'

const accountItem = (account: BankAccount) => ({
  id: account.id,
  bank_account_holder_name: account.holderName,
  bank_account_number: account.number,
  bank_ifsc_code: account.ifscCode,
  is_verified: true,
  is_primary: account.isPrimary,
  bank_logo: logoOf(account.ifscCode),
  creator_role: account.creatorRole,
})

/** A trader sees his own accounts and those of his counterparties, to whom he pays. */
function ownerOf({ world, trader, params }: Ask): Trader {
  // Here the id in the path is a trader's; in the routes for primary and delete it is an
  // account's.
  const owner = [trader, ...world.partiesOf(trader)].find(({ id }) => id === params.id)
  if (!owner) throw forbidden()
  return owner
}

/** One of the trader's own, to which money can be sent. */
export const findOwnAccount = (world: World, trader: Trader, accountId: string) =>
  accountsOf(world, trader).find(({ id }) => id === accountId)

export const accountsOf = (world: World, { id }: Trader) => world.bankAccounts.filter(({ ownerId }) => ownerId === id)

function add(ask: Ask) {
  const { world, trader, body } = ask
  const owner = ownerOf(ask)
  const text = (key: string) => getMapCheckedString(body, key).trim()
  // Trimmed and capitalised before the checks, so that a code in small letters is found and a
  // repeated account is recognised.
  const [holderName, number, ifscCode] = [
    text('bank_account_holder_name'),
    text('bank_account_number'),
    text('bank_ifsc_code').toUpperCase(),
  ]
  // The owner's accounts, not the asker's, decide about duplicates and about which is first.
  const own = accountsOf(world, owner)
  if (!holderName) return refused("Please enter the account holder's name")
  if (!/^\d{7,18}$/.test(number)) return refused('Please check the account number')
  if (!ifscCodes.includes(ifscCode)) return refused('Please check the IFSC code')
  if (own.some((account) => account.number === number && account.ifscCode === ifscCode))
    return refused('This account has been added already')
  // The owner's first account becomes primary, a second doesn't. The role noted is the asker's,
  // who may be a counterparty.
  const account: BankAccount = {
    id: String(world.nextId()),
    ownerId: owner.id,
    holderName,
    number,
    ifscCode,
    isPrimary: own.length === 0,
    creatorRole: trader.role || 'la',
  }
  world.bankAccounts.push(account)
  return done(accountItem(account))
}

/** Changes one of the trader's own accounts: nobody else's. */
const withOwnAccount = (change: (account: BankAccount, world: World) => void) => (ask: Ask) => {
  const { world, trader, params } = ask
  const account = world.bankAccounts.find(({ id }) => id === params.id)
  if (!account) return refused('This account is not there any more')
  // Both checks come before the change, so a foreign account is never touched.
  if (account.ownerId !== trader.id) throw forbidden()
  change(account, world)
  return done(accountItem(account))
}

const makePrimary = withOwnAccount((account, world) => {
  // Sets the chosen one to true and the owner's others to false in one pass; other traders'
  // accounts keep theirs.
  for (const one of world.bankAccounts) if (one.ownerId === account.ownerId) one.isPrimary = one === account
})

const remove = withOwnAccount((account, world) => {
  // The account was just found in this list, so indexOf can't give -1, with which splice would
  // remove the last one.
  world.bankAccounts.splice(world.bankAccounts.indexOf(account), 1)
})

async function validateIfsc({ world, params }: Ask) {
  const code = params.code ?? ''
  const branch = branchWithCode(code)
  if (!branch) return refused('No branch has this IFSC code')
  if (branch.refusal) return refused(branch.refusal)
  // When the world ends, the pause is aborted and the catch lets the answer go out at once.
  if (branch.isSlow) await pause(4000, undefined, { signal: world.ending }).catch(() => {})
  return done({ ifsc: code.toUpperCase(), address: `${branch.bank}, ${branch.address}` })
}

export const bankAccounts: SandboxService = {
  signedIn: {
    'GET APP /account/la/bank/list/:id': (ask) => done(accountsOf(ask.world, ownerOf(ask)).map(accountItem)),
    'POST APP /account/la/bank/list/add/:id': add,
    'PUT APP /account/bank/primary/:id': makePrimary,
    'PUT APP /account/bank/delete/:id': remove,
    'GET APP /v2/account/ifsc/validate/:code': validateIfsc,
  },
}
