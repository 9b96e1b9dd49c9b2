import type { DSListItemModel } from '../../backend/market/ds-list-item-model'
import { feedStore } from '../../backend/market/feed-store'
import { isSameRate, type RateChangesModel, withRate } from '../../backend/market/rate-changes-model'
import { getRateChanges } from '../../backend/rest-client/market'
import { showSnackBar } from '../../core/messages'
import type { Outcome } from '../../core/outcome'
import { addOrderFormIntent } from '../../navigation/market-intents'
import { tellFailure } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { readWithLoader } from '../../ui/overlays/loader'
import { openRateChanges } from './rate-changes-sheet'

/** The rate of the day. It says nothing without its unit, nor does a weight: those come with the configuration. */
async function askForRate(postId: string): Promise<Outcome<RateChangesModel>> {
  const [config, rate] = await Promise.all([feedStore.load(), getRateChanges(postId)])
  return config.status === 'done' ? rate : config
}

/** What can be ordered on a post costs so much now. Where nothing can, or nobody says so, the trader reads why. */
export async function fetchRate({ postId }: DSListItemModel): Promise<RateChangesModel | undefined> {
  const outcome = await readWithLoader(askForRate(postId))
  if (outcome.status === 'done' && !outcome.value.isExpired) return outcome.value
  if (outcome.status === 'done') showSnackBar(getString('canNotCreateOrderPostExpired'))
  else tellFailure(outcome, 'checkAndTryInternetConnectivity')
  return undefined
}

export async function startPostOrder(post: DSListItemModel) {
  const rate = await fetchRate(post)
  if (rate && (isSameRate(post, rate) || (await openRateChanges({ post, rate }))))
    addOrderFormIntent({ post: withRate(post, rate) })
}
