import { computed, signal } from '@preact/signals'
import { submitFeedback, submitRating } from '../../backend/rest-client/account'
import { AppPreferences } from '../../core/app-preferences'
import { Submit } from '../../core/once/submit'
import { type FeedbackProps, forgetRatingAction } from '../../navigation/feedback-intents'
import type { TextKey } from '../../texts/localization'

/** How a trader likes the app: praise goes on to the store, whoever likes it less says what should be better. */
export class FeedbackController {
  readonly tags = AppPreferences.feedbackTags
  /** Stars; 0 until he has given any. */
  readonly rating = signal(0)
  readonly chosenTags = signal<readonly string[]>([])
  /** He has something else to say than the tags. */
  readonly hasComment = signal(false)
  readonly comment = signal('')
  readonly isCritical = computed(
    () => this.rating.value > 0 && this.rating.value < (AppPreferences.ratingThreshold ?? 0),
  )

  constructor(private readonly action: FeedbackProps['actionType']) {}

  readonly turnTag = (tag: string) => {
    const chosen = this.chosenTags.peek()
    this.chosenTags.value = chosen.includes(tag) ? chosen.filter((other) => other !== tag) : [...chosen, tag]
  }

  readonly turnComment = () => {
    this.hasComment.value = !this.hasComment.peek()
    this.comment.value = ''
  }

  /** What is missing before criticism can be sent. */
  findMistake(): TextKey | undefined {
    if (this.hasComment.peek()) return this.comment.peek().trim() ? undefined : 'errorMsgCommentBox'
    return this.chosenTags.peek().length > 0 ? undefined : 'errorMsgTags'
  }

  /** As the back end takes a number of stars: 4.0 */
  private get ratingText() {
    return this.rating.peek().toFixed(1)
  }

  /** Whatever becomes of it, he hears nothing of it: he has said all that he wanted to. */
  readonly sendRating = async () => {
    const { status } = await submitRating(this.action ?? '', this.ratingText)
    if (status === 'done' && this.action) forgetRatingAction(this.action)
  }

  readonly sendFeedback = new Submit(async () => {
    await this.sendRating()
    return submitFeedback(this.ratingText, this.comment.peek(), this.chosenTags.peek())
  })
}
