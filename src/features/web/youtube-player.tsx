/*
 * Shows the YouTube video with the given id in a white 16:9 box, through a frame whose address
 * carries the same fixed player settings for each video.
 */
import { WebFrame } from '../../ui/pages/web-frame'

const settings = new URLSearchParams({
  autoplay: '1',
  playsinline: '1',
  cc_load_policy: '1',
  cc_lang_pref: 'en',
})

export const YouTubePlayer = ({ videoId }: { videoId: string }) => (
  <div class="aspect-video max-h-full w-full bg-white">
    <WebFrame
      address={`https://www.youtube-nocookie.com/embed/${videoId}?${settings}`}
      title="YouTube"
      allowed="autoplay; encrypted-media"
    />
  </div>
)
