import { parseAddress } from '../../platform/launchers'

export type MediaType = 'NETWORK_IMAGE' | 'NETWORK_SVG' | 'NETWORK_LOTTIE' | 'NETWORK_VIDEO' | 'ERROR'

/** An address names its scheme, or is a path of the app's own origin, and names no place within the page. */
export const isAddress = (text: string | null | undefined): text is string =>
  !!text && parseAddress(text) !== undefined && !text.includes('#')

const named: Readonly<Record<string, MediaType>> = {
  SVG: 'NETWORK_SVG',
  LOTTIE: 'NETWORK_LOTTIE',
  PNG: 'NETWORK_IMAGE',
  IMAGE: 'NETWORK_IMAGE',
  VIDEO: 'NETWORK_VIDEO',
}

const endings: readonly (readonly [RegExp, MediaType])[] = [
  [/svg$/i, 'NETWORK_SVG'],
  [/json$/i, 'NETWORK_LOTTIE'],
  [/(png|jpg|jpeg)$/i, 'NETWORK_IMAGE'],
  [/mp4$/i, 'NETWORK_VIDEO'],
  [/youtube/, 'NETWORK_VIDEO'],
]

/** What an address of the server leads to: as the server says, else by the address's ending. */
export function getMediaType(imagePath: string | null | undefined, mediaTypeEnum?: string | null): MediaType {
  if (!isAddress(imagePath)) return 'ERROR'
  if (mediaTypeEnum) return (Object.hasOwn(named, mediaTypeEnum) && named[mediaTypeEnum]) || 'ERROR'
  return endings.find(([ending]) => ending.test(imagePath))?.[1] ?? 'ERROR'
}

/** The id of a YouTube video, from an address of its watch, embed or short-link forms. */
export const getYoutubeId = (address: string) =>
  /^https:\/\/(?:(?:www\.|m\.)?youtube(?:-nocookie)?\.com\/(?:watch\?(?:[^#]*&)?v=|embed\/)|youtu\.be\/)([\w-]{11})(?![\w-])/.exec(
    address,
  )?.[1]
