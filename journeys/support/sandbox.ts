import type { ServiceName } from '../../sandbox/addresses'
import type { RuleWish, Traffic } from '../../sandbox/traffic'

type Requests = Traffic['requests']

interface Wealth {
  parties?: number
  orders?: number
  payments?: number
  /** What the operator lends him, in rupees. */
  credit?: number
  /** How many others he has brought, each of whom has earned him 100 rupees. */
  referrals?: number
  /** How many trucks he has booked. */
  trucks?: number
}

export interface TraderWish extends Wealth {
  mobile?: string
  registered?: boolean
}

interface SignedIn {
  user_id: string
  token: string
  preferences: Record<string, string>
}

/** The back end of one journey: sets the scene and looks behind it. */
export class SandboxControl {
  /** The n-th trader of a journey is always the same. */
  private lastMobile = 9_300_000_000

  constructor(readonly origin: string) {}

  /** Any call below /sandbox. */
  async call<Answer = unknown>(method: string, path: string, body?: object): Promise<Answer> {
    const answer = await fetch(`${this.origin}/sandbox/${path}`, {
      method,
      body: body && JSON.stringify(body),
      headers: { 'content-type': 'application/json' },
    })
    if (!answer.ok) throw new Error(`${method} ${path}: ${answer.status} ${await answer.text()}`)
    return (await answer.json()) as Answer
  }

  async addTrader(role: 'ca' | 'la', wish: TraderWish = {}) {
    this.lastMobile += 1
    const mobile = wish.mobile ?? String(this.lastMobile)
    return { mobile, ...(await this.call<SignedIn>('POST', 'traders', { registered: true, ...wish, mobile, role })) }
  }

  /** What the app has asked for so far, in order; of one service, path or operation when they are named. */
  async requests(wanted: { service?: ServiceName; path?: string; operation?: string } = {}) {
    const requests = await this.call<Requests>('GET', 'requests')
    const names = Object.keys(wanted) as (keyof typeof wanted)[]
    return requests.filter((request) => names.every((name) => request[name] === wanted[name]))
  }

  /** Lets requests fail, wait or get lost, until the function that comes back is called. */
  async rule(wish: RuleWish) {
    const { id } = await this.call<{ id: string }>('POST', 'rules', wish)
    return () => this.call('DELETE', `rules/${id}`)
  }

  async code(mobile: string) {
    return (await this.call<{ code: string }>('GET', `codes/${mobile}`)).code
  }
}
