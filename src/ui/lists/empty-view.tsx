import { Play, Plus } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import type { EmptyVideoModel } from '../../backend/records/empty-video-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { showToast } from '../../core/messages'
import { openVideoView } from '../../navigation/web-intents'
import { isConnected } from '../../platform/connection'
import { getString } from '../../texts/localization'
import { RoundButton } from '../buttons/button'
import { Pressable } from '../buttons/pressable'
import { ServerHtml } from '../cards/server-html'
import { NetworkImageView } from '../pictures/network-image-view'

interface Props {
  picture: ComponentChildren
  message: string
  /** The button's title. */
  text?: string
  /** Without it there is no button. */
  onTap?: () => unknown
  /** The help video that the back end has set for this list, in place of picture and message. */
  video?: EmptyVideoModel | undefined
  videoEvents?: VideoEvents
}

interface VideoEvents {
  event: string
  closeEvent?: string
}

const getUsualEvents = (): VideoEvents => ({
  event: `app_${getUserRoleEnum() === 'la' ? 'buyers' : 'loaders'}_tutorial_video_action`,
})

async function playVideo(link: string, events = getUsualEvents()) {
  if (await isConnected()) openVideoView(link, events)
  else showToast(getString('noInternetMessage'))
}

const Video = ({ video, events }: { video: EmptyVideoModel; events: VideoEvents | undefined }) => {
  const { link, thumbnail } = video.videoLink
  return (
    <>
      {link && (
        <Pressable
          class="block w-full"
          label={video.videoTitle || video.descriptionTitle}
          onTap={() => playVideo(link, events)}
        >
          <NetworkImageView imageUrl={thumbnail} class="aspect-[20/11] w-full bg-ground" />
          <span class="absolute inset-0 m-auto flex size-14 items-center justify-center rounded-full bg-white/88 text-berry">
            <Play size={24} fill="currentColor" />
          </span>
        </Pressable>
      )}
      <h2 class="h4_20ptBold my-4 px-4 text-center">{video.descriptionTitle}</h2>
      <ul class="p-4">
        {video.description.map(({ text, icon }, line) => (
          <li key={line} class="flex items-center gap-2 py-1">
            <NetworkImageView imageUrl={icon} width={40} height={40} isCircular class="bg-blue" />
            <ServerHtml html={text} class="min-w-0 flex-1" />
          </li>
        ))}
      </ul>
    </>
  )
}

/** A list that has nothing yet: what it is for, and the button that makes the first entry. */
export const EmptyView = ({ picture, message, text = '', onTap, video, videoEvents }: Props) => (
  <div class="flex min-h-full flex-col">
    <div class="flex flex-1 flex-col">
      {video ? (
        <Video video={video} events={videoEvents} />
      ) : (
        <div class="m-auto flex flex-col items-center py-4">
          {picture}
          <p class="subTitle1_16ptRegular m-4 text-center text-ink-soft">{message}</p>
        </div>
      )}
    </div>
    {onTap && (
      <div class="sticky bottom-0 flex justify-center px-4 pb-4">
        <RoundButton
          id="btnAddNewPaymentVideoEmptyView"
          icon={<Plus size={24} />}
          title={text.toUpperCase()}
          onTap={onTap}
        />
      </div>
    )}
  </div>
)
