/*
 * Presents truck booking through films, steps and benefits, all taken from one configuration that
 * is loaded when the screen opens. Each section gets the whole configuration and leaves itself
 * out, heading included, when its list is empty. The bar at the bottom reads the same Loadable, so
 * the button for a new truck learns from it whether the configuration has arrived and what it
 * says.
 */
import { getTruckConfig, type TruckConfig } from '../../backend/trucks/truck-config'
import { Loadable } from '../../core/loading/loadable'
import type { TruckIntroProps } from '../../navigation/truck-intents'
import { openVideoView } from '../../navigation/web-intents'
import { getRoleByUser, sendGlobalEvent } from '../../platform/analytics'
import { tellIfOffline } from '../../texts/failure-reason'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { Carousel } from '../../ui/cards/carousel'
import { DividerDottedLine } from '../../ui/cards/divider'
import { LoadStateView } from '../../ui/lists/load-state-view'
import { SimpleTimelineView } from '../../ui/lists/timeline-view'
import { BaseScreen } from '../../ui/pages/base-screen'
import { ToolBar } from '../../ui/pages/tool-bar'
import { NetworkImageView } from '../../ui/pictures/network-image-view'
import { TruckBookingIntroShimmer } from '../../ui/skeletons/truck-shimmer'
import { NewTruckButton } from './new-truck-button'

/**
 * The position counts from 1: the film at index 0 is reported as 1.
 */
function play({ name, link }: TruckConfig['videos'][number], position: number) {
  sendGlobalEvent('app_truck_info_video', 'CLICK', { position, video_title: name })
  // The tap is reported even when he is offline; only the opening of the film is held back, and he
  // is told why.
  if (!tellIfOffline())
    openVideoView(link, { event: 'app_truck_info_video_screen', closeEvent: 'app_truck_info_video_close' })
}

/**
 * The length is compared with 0 on purpose: an empty list gives false, which draws nothing,
 * whereas a bare length would put a 0 on the page.
 */
const Films = ({ videosTitle, videos }: TruckConfig) =>
  videos.length > 0 && (
    <>
      <h2 class="subTitle1_16ptMedium p-4 text-center">{videosTitle}</h2>
      <Carousel
        secondsPerPage={5}
        pages={videos.map((video, index) => (
          <Pressable
            key={video.id}
            id="truck_video"
            label={video.name}
            onTap={() => play(video, index + 1)}
            class="block w-full px-4 pb-4"
          >
            <NetworkImageView imageUrl={video.thumbnail} class="aspect-2/1 w-full rounded" />
          </Pressable>
        ))}
      />
      <DividerDottedLine />
    </>
  )

/** What happens until the truck comes, from left to right. */
const Steps = ({ stepsTitle, steps }: TruckConfig) =>
  steps.length > 0 && (
    <>
      <h2 class="subTitle2_14ptMedium px-4 pt-6 text-center">{stepsTitle}</h2>
      <ol class="flex justify-center px-4 pt-6">
        {steps.map(({ icon, text }, index) => (
          <li key={index} class="relative flex max-w-28 flex-1 flex-col items-center gap-2 px-1 text-center">
            {index > 0 && <span class="absolute top-6 right-1/2 -z-1 h-px w-full bg-line-strong" />}
            <NetworkImageView imageUrl={icon} width={48} height={48} isCircular class="bg-white" />
            <span class="caption12ptRegular">{text}</span>
          </li>
        ))}
      </ol>
    </>
  )

/**
 * The index serves as key here as in Steps, which is enough while entries are replaced as a whole
 * and keep no state of their own.
 */
const Benefits = ({ benefitsTitle, benefits }: TruckConfig) =>
  benefits.length > 0 && (
    <>
      <h2 class="subTitle2_14ptBold px-4 pt-8 pb-3">{benefitsTitle}</h2>
      <div class="flex flex-col gap-4 pb-6">
        {benefits.map(({ icon, text }, index) => (
          <SimpleTimelineView key={index} icon={icon} text={text} />
        ))}
      </div>
    </>
  )

/** What truck booking is, for somebody who hasn't booked one or wants to know more. */
export class TruckIntroScreen extends BaseScreen<TruckIntroProps> {
  private readonly config = new Loadable(getTruckConfig)

  override onScreenReady() {
    sendGlobalEvent('app_truck_info_screen', 'PAGE_LOAD', { screen: this.props.screen, role: getRoleByUser() })
    void this.config.reload()
  }

  override getToolBar() {
    return <ToolBar title={getString('zorviTruckBooking')} onBack={this.performBack} />
  }

  /**
   * The isolate class gives the content its own stacking context. The lines between the steps have
   * a negative z-index, and without it they could slip behind the background of an element further
   * out.
   */
  private readonly drawIntro = (config: TruckConfig) => (
    <div class="isolate text-ink">
      <Films {...config} />
      <Steps {...config} />
      <Benefits {...config} />
    </div>
  )

  override getBody() {
    return (
      <LoadStateView source={this.config} skeleton={<TruckBookingIntroShimmer />}>
        {this.drawIntro}
      </LoadStateView>
    )
  }

  /**
   * An empty answer counts as ready too, so the button can't rely on a configuration being there
   * just because isReady is true. Before the load is through, or when it has failed, isReady is
   * false.
   */
  override getBottomBar() {
    const { state, value } = this.config
    const isReady = state.value === 'ready' || state.value === 'empty'
    return <NewTruckButton screen="info" isReady={isReady} config={value.value} />
  }
}
