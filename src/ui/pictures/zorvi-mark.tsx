import { Drawing, type PictureProps } from './drawing'

/** The app's own sign: a Z with a leaf for its slant. White stands on green. */
export const ZorviMark = ({
  size = 48,
  color = 'green',
  class: look,
}: PictureProps & { color?: 'green' | 'white' }) => (
  <Drawing grid={240} size={size} class={look}>
    <path class={color === 'green' ? 'stroke-green' : 'stroke-white'} stroke-width={24} d="M56 56H184M56 184H184" />
    <path
      class={color === 'green' ? 'fill-green' : 'fill-white'}
      d="M196 56C202 116 130 136 44 184C38 124 110 104 196 56Z"
    />
    <path class={color === 'green' ? 'stroke-white' : 'stroke-green'} stroke-width={5} d="M72 158Q130 122 172 84" />
  </Drawing>
)
