import { Component, type ComponentChildren } from 'preact'
import { isOnline } from '../../core/connection'
import { Pressable } from '../buttons/pressable'
import { isAddress } from './media-type'
import { getSize } from './size'

export type Fit = 'cover' | 'contain' | 'fill'

/** What every picture can be told about its place and its tap. */
export interface PictureSettings {
  /** In pixels. Where the page decides the size, `class` says it, such as `w-full aspect-[2/1]`. */
  width?: number | undefined
  height?: number | undefined
  fit?: Fit
  isCircular?: boolean
  /** Shown until the picture is there. */
  placeholder?: ComponentChildren
  /** What a screen reader says; nothing for a picture whose text stands beside it. */
  label?: string | undefined
  id?: string | undefined
  onTap?: (() => unknown) | undefined
  class?: string
}

/** The address that has arrived, and the one that couldn't be had. */
export interface PictureState {
  shown?: string
  failure?: { address: string; isOnline: boolean }
}

export const failureOf = (address: string): PictureState => ({ failure: { address, isOnline: isOnline.peek() } })

/** A failure counts until the phone loses or finds its connection: then the picture is asked for again. */
export const hasFailed = ({ failure }: PictureState, address: string) =>
  failure?.address === address && failure.isOnline === isOnline.value

/** What has been shown before is in the browser's memory, and needs no placeholder. */
const known = new Set<string>()

interface Props extends PictureSettings {
  imageUrl: string | null | undefined
}

export const fits: Record<Fit, string> = { cover: 'object-cover', contain: 'object-contain', fill: 'object-fill' }

/** A picture from an address. Its place is kept free from the start, so that nothing moves when it arrives. */
export class NetworkImageView extends Component<Props, PictureState> {
  override state: PictureState = {}

  private welcome(address: string) {
    known.add(address)
    this.setState({ shown: address })
  }

  override render(
    { imageUrl, width, height, fit = 'cover', isCircular, placeholder, label, id, onTap, class: look = '' }: Props,
    state: PictureState,
  ) {
    const url = isAddress(imageUrl) && !hasFailed(state, imageUrl) ? imageUrl : undefined
    const isShown = url !== undefined && (url === state.shown || known.has(url))
    const shape = `block shrink-0 ${isCircular ? 'rounded-full' : ''}`
    const box = `relative overflow-hidden ${shape}`
    const content = (
      <>
        {!isShown && <span class="absolute inset-0 flex items-center justify-center *:size-full">{placeholder}</span>}
        {url && (
          <img
            key={url}
            src={url}
            alt={label ?? ''}
            loading="lazy"
            decoding="async"
            draggable={false}
            class={`absolute inset-0 size-full ${fits[fit]} ${isShown ? '' : 'opacity-0'}`}
            onLoad={isShown ? undefined : () => this.welcome(url)}
            onError={() => this.setState(failureOf(url))}
          />
        )}
      </>
    )
    if (!onTap)
      return (
        <span class={`${box} ${look}`} style={getSize(width, height)} data-testid={id}>
          {content}
        </span>
      )
    return (
      <Pressable onTap={onTap} id={id} label={label} class={`${shape} ${look}`}>
        <span class={`${box} size-full`} style={getSize(width, height)}>
          {content}
        </span>
      </Pressable>
    )
  }
}
