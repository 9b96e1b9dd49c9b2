import { signal } from '@preact/signals'
import { ThumbsUp, X } from 'lucide-preact'
import { after } from '../../core/after'
import { showToast } from '../../core/messages'
import type { FeedbackProps } from '../../navigation/feedback-intents'
import { sendGlobalEvent } from '../../platform/analytics'
import { launchMarketPlace } from '../../platform/launchers'
import { tellFailure, tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { PrimaryButton } from '../../ui/buttons/button'
import { Pressable } from '../../ui/buttons/pressable'
import { ProgressRing } from '../../ui/overlays/progress-bar'
import { BaseScreen } from '../../ui/pages/base-screen'
import { FeedbackController } from './feedback-controller'
import { ImprovementSection } from './improvement-section'
import { FeedbackPicture } from './pictures'
import { StarBar } from './star-bar'

const timeOfThanks = 2000

/** Asks how the trader likes the app, on a card over the screen on which something went well. */
export class FeedbackScreen extends BaseScreen<FeedbackProps> {
  private readonly controller = new FeedbackController(this.props.actionType)
  /** While he writes, the card has the whole window. */
  private readonly isWriting = signal(false)
  private readonly isThanked = signal(false)

  override getScreenColor() {
    return 'bg-black/50'
  }

  override onScreenReady() {
    sendGlobalEvent('app_feedback_popup', 'PAGE_LOAD', { screen: this.props.screen ?? '' })
  }

  private readonly close = () => {
    sendGlobalEvent('app_feedback_popup_close', 'CLICK')
    this.performBack()
  }

  private readonly submit = () => {
    if (this.controller.isCritical.peek()) return this.criticise()
    this.sendSubmitEvent()
    void this.controller.sendRating()
    this.context?.close()
    // Right after the tap, or the browser doesn't open it.
    launchMarketPlace()
  }

  private async criticise() {
    const mistake = this.controller.findMistake()
    if (mistake) return showToast(getString(mistake))
    if (tellIfOffline()) return
    this.sendSubmitEvent()
    const outcome = await this.controller.sendFeedback.run()
    if (!outcome) return
    if (outcome.status !== 'done') return tellFailure(outcome)
    this.isWriting.value = false
    this.isThanked.value = true
    await after(timeOfThanks)
    this.context?.close()
  }

  private sendSubmitEvent() {
    const { rating, chosenTags, comment } = this.controller
    sendGlobalEvent('app_feedback_popup_submit', 'CLICK', {
      rating: String(rating.peek()),
      feedbacks: `[${chosenTags.peek().join(', ')}]`,
      others: comment.peek(),
      screen: this.props.screen ?? '',
    })
  }

  private readonly stopWriting = ({ target }: MouseEvent) => {
    if (target instanceof Element && !target.closest('button, label')) this.isWriting.value = false
  }

  private header() {
    return (
      <header class="relative flex justify-center bg-green-soft p-2">
        {this.isWriting.value ? (
          <h1 class="subTitle1_16ptBold w-full py-3 pr-12 pl-2 text-ink">{getString('howDoYouLikeYourZorvi')}</h1>
        ) : (
          <FeedbackPicture />
        )}
        <Pressable
          id="btnCloseFeedback"
          label={getString('close')}
          onTap={this.close}
          class="absolute! top-1 right-1 flex rounded-full p-3 text-ink-soft"
        >
          <X size={24} strokeWidth={1.5} />
        </Pressable>
      </header>
    )
  }

  private question() {
    const { controller, isWriting } = this
    const { rating, isCritical, sendFeedback } = controller
    return (
      <>
        {!isWriting.value && (
          <>
            <h1 class="h4_20ptBold text-center text-ink">{getString('howDoYouLikeYourZorvi')}</h1>
            <p class="body2_14ptRegular text-center text-ink-soft">{getString('feedbackPopupContent')}</p>
          </>
        )}
        <StarBar rating={rating} />
        {isCritical.value && <ImprovementSection controller={controller} isWriting={isWriting} />}
        {sendFeedback.isBusy.value ? (
          <ProgressRing class="mx-auto my-2 size-8 border-4 text-green" />
        ) : (
          <PrimaryButton
            id="btnSubmitFeedback"
            title={getString('submitFeedback')}
            isEnabled={rating.value > 0}
            onTap={this.submit}
          />
        )}
      </>
    )
  }

  override getBody() {
    const place = this.isWriting.value ? 'flex-1' : 'mx-4 my-6 overflow-hidden rounded-[9px]'
    return (
      <div class="flex min-h-full flex-col justify-center" onClick={this.stopWriting}>
        <article class={`bg-white ${place}`}>
          {this.header()}
          <div class="flex flex-col gap-4 p-4">
            {this.isThanked.value ? (
              <div class="flex flex-col items-center gap-6 py-6 text-green" role="status">
                <p class="h4_20ptBold text-center text-ink">{getString('thankYouFeedback')}</p>
                <ThumbsUp size={96} strokeWidth={1.25} />
              </div>
            ) : (
              this.question()
            )}
          </div>
        </article>
      </div>
    )
  }
}
