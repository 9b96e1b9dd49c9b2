import { feedStore } from '../../backend/market/feed-store'
import { loadOwnProfile } from '../../backend/own-profile'
import { getDisplayAddress } from '../../backend/records/district'
import { getUserRoleEnum } from '../../core/app-preferences'
import { takeContent } from '../../core/forms/kept-forms'
import { Loadable } from '../../core/loading/loadable'
import { showToast } from '../../core/messages'
import { mapOutcome } from '../../core/outcome'
import { publishedPostIntent } from '../../navigation/market-intents'
import { locationPickerIntent } from '../../navigation/place-intents'
import { fillIn } from '../../navigation/until-quiet'
import { sendGlobalEvent } from '../../platform/analytics'
import { hideSoftKeyboard } from '../../platform/keyboard'
import { colorStatusBar } from '../../platform/status-bar'
import { tellRefusal } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { BottomButton } from '../../ui/buttons/button'
import { CreationStrip } from '../../ui/cards/creation-strip'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { changeWithLoader } from '../../ui/overlays/loader'
import { BaseScreen } from '../../ui/pages/base-screen'
import { leaveForm } from '../../ui/pages/leave-form'
import { ToolBar } from '../../ui/pages/tool-bar'
import { checkArrival } from '../../ui/photos/add-file'
import type { FileSource } from '../../ui/photos/file-choice-sheet'
import { PostForm } from './post-form'
import { PostFormView } from './post-form-view'

const screen = 'ds_feed_requirements'

const notices = { failed: 'postNotPublished', unsure: 'postMayBePublished', created: 'postMayBePublished' } as const

/** A supplier publishes what he sells, a buyer what he wants. */
export class NewDemandSupplyScreen extends BaseScreen {
  /** Bounds and units come with the market's configuration, and the trader's own facts with his profile. */
  private readonly form = new Loadable(
    async () => {
      const [config] = await Promise.all([feedStore.load(), loadOwnProfile()])
      const kept = config.status === 'done' && this.isOnScreen ? await takeContent('post') : undefined
      if (kept) fillIn(this.context)
      return mapOutcome(config, (known) => new PostForm(known, kept))
    },
    { isFixed: true },
  )
  private photoOption?: FileSource

  override onScreenReady() {
    colorStatusBar()
    void this.form.reload()
    sendGlobalEvent('app_ds_feed_requirements_screen', 'PAGE_LOAD')
  }

  override componentWillUnmount() {
    super.componentWillUnmount()
    // It may still be on its way.
    this.form.value.subscribe((form) => form?.leave())
  }

  private readonly choosePlace = async () => {
    const { place } = this.form.value.peek()!
    const before = place.peek()
    sendGlobalEvent('app_location', 'CLICK', { screen })
    const chosen = await locationPickerIntent({
      sourceScreen: screen,
      previousLocationText: before && getDisplayAddress(before),
      previousLocation: before,
    })
    if (chosen) place.value = chosen
  }

  private readonly submit = async () => {
    const form = this.form.value.peek()!
    if (this.photoOption) sendGlobalEvent('app_photo_upload_submit', 'CLICK', { screen, option: this.photoOption })
    const mistake = form.findMistake()
    if (mistake) return showToast(getString(mistake), { isAtHead: true })
    if (!checkArrival(form.photos)) return
    void hideSoftKeyboard()
    const outcome = await changeWithLoader(form.publish())
    if (outcome?.status === 'done')
      publishedPostIntent({ commodityName: form.texts.commodity.peek().trim(), commodityId: form.commodityId.peek() })
    else tellRefusal(outcome)
  }

  override onBackPressed() {
    return leaveForm(this.context!, this.form.value.peek())
  }

  override getToolBar() {
    const form = this.form.value.value
    return (
      <>
        <ToolBar
          title={getString(getUserRoleEnum() === 'la' ? 'postAvailability' : 'raiseNewDemandRequest')}
          onBack={this.performBack}
        />
        <CreationStrip notice={form?.notice.value} texts={notices} id="post_state" />
      </>
    )
  }

  private readonly drawForm = (form: PostForm) => (
    <PostFormView
      form={form}
      onChoosePlace={this.choosePlace}
      onPhotoSource={(source) => {
        this.photoOption = source
      }}
    />
  )

  override getBody() {
    return <LoadStateView source={this.form}>{this.drawForm}</LoadStateView>
  }

  override getBottomBar() {
    const form = this.form.value.value
    return (
      form && (
        <BottomButton
          id="BTN_SUBMIT"
          title={getString(form.state.value === 'new' ? 'btnSubmit' : 'try_again')}
          isEnabled={form.isStarted.value}
          isBinding
          onTap={this.submit}
        />
      )
    )
  }
}
