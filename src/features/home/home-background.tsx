import type { ComponentChildren } from 'preact'
import { UserConfigSingleton } from '../../backend/records/user-config-singleton'
import { NetworkImageView } from '../../ui/pictures/network-image-view'

interface BandProps {
  left: string
  right: string
  /** At which edge the band lies. */
  class: 'top-0' | 'bottom-0'
  /** The pictures stand in the corners, not in the middle of their halves. */
  isInCorners?: boolean
}

const Band = ({ left, right, class: place, isInCorners }: BandProps) =>
  (left || right) && (
    <div class={`absolute inset-x-0 flex h-30 ${place}`} aria-hidden="true">
      <NetworkImageView imageUrl={left} fit="contain" class={`h-full w-1/2 ${isInCorners ? '*:object-left' : ''}`} />
      <NetworkImageView imageUrl={right} fit="contain" class={`h-full w-1/2 ${isInCorners ? '*:object-right' : ''}`} />
    </div>
  )

/** What the operator hangs behind the cards: one picture in the middle, and four in the corners. */
export const HomeBackground = ({ children }: { children: ComponentChildren }) => {
  const config = UserConfigSingleton.userData.value
  if (!config) return children
  const { backgroundCenterUrl, backgroundSticky } = config
  const top = { left: config.backgroundTopLeftUrl, right: config.backgroundTopRightUrl }
  const bottom = { left: config.backgroundBottomLeftUrl, right: config.backgroundBottomRightUrl }
  return (
    <>
      {/* It stays while the cards scroll over it, and takes no room from them. */}
      <div class="sticky top-0 float-left -mr-[100%] h-full w-full">
        {backgroundCenterUrl && <NetworkImageView imageUrl={backgroundCenterUrl} fit="contain" class="size-full" />}
        {backgroundSticky && <Band {...top} class="top-0" />}
        {backgroundSticky && <Band {...bottom} class="bottom-0" />}
      </div>
      <div class="relative min-h-full">
        {!backgroundSticky && <Band {...top} class="top-0" isInCorners />}
        {!backgroundSticky && <Band {...bottom} class="bottom-0" isInCorners />}
        <div class="relative">{children}</div>
      </div>
    </>
  )
}
