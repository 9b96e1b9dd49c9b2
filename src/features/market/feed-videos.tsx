import { Play } from 'lucide-preact'
import { feedStore } from '../../backend/market/feed-store'
import type { DSMasterDataModel, VideoItemModel } from '../../backend/records/ds-master-data-model'
import { youTubeScreenIntent } from '../../navigation/web-intents'
import { tellIfOffline } from '../../texts/failure-reason'
import { Pressable } from '../../ui/buttons/pressable'
import { NetworkImageView } from '../../ui/pictures/network-image-view'
import { PhotoShade } from './photo-carousel'

interface StripProps {
  config: DSMasterDataModel['videoConfig']
  /** The opener's name in the events. */
  screen: string
}

function play({ videoUrl, videoText, videoId }: VideoItemModel, screen: string) {
  if (tellIfOffline('noInternetConnection')) return
  return youTubeScreenIntent(videoUrl, videoText, screen, videoId)
}

/** Films that explain the market. The next one looks in from the side. */
export const VideoStrip = ({ config: { videoHeaderText, videoData }, screen }: StripProps) => (
  <section class="mb-2 bg-ground py-4" data-testid="view_tutorial_videos_section">
    <h2 class="subTitle1_16ptBold mx-4 mb-3 text-ink" data-testid="tv_video_header">
      {videoHeaderText}
    </h2>
    <ul class="flex gap-2 overflow-x-auto px-4 [scrollbar-width:none]">
      {videoData.map((video) => (
        <li key={video.videoId} class={`shrink-0 ${videoData.length > 1 ? 'w-4/5' : 'w-full'}`}>
          <Pressable
            id="tap_video_play"
            onTap={() => play(video, screen)}
            class="block w-full overflow-hidden rounded-lg text-left"
          >
            <NetworkImageView imageUrl={video.videoThumbnailUrl} class="aspect-3/2 w-full bg-line" />
            <PhotoShade />
            <span class="absolute inset-0 m-auto flex size-11 items-center justify-center rounded-full bg-white/88 text-berry">
              <Play size={20} fill="currentColor" />
            </span>
            <span
              class="subTitle2_14ptBold absolute inset-x-0 bottom-0 bg-linear-to-t from-black/60 px-3 pt-6 pb-2 text-white"
              data-testid="tv_video_description"
            >
              {video.videoText}
            </span>
          </Pressable>
        </li>
      ))}
    </ul>
  </section>
)

/** The films that the operator has placed behind the post with this number, counted from 1. */
export const FeedVideos = ({ position, screen }: { position: number; screen: string }) => {
  const { videoFlag, videoPosition, videoConfig } = feedStore.value.value ?? {}
  return (
    videoFlag &&
    videoPosition === position &&
    videoConfig &&
    videoConfig.videoData.length > 0 && <VideoStrip config={videoConfig} screen={screen} />
  )
}
