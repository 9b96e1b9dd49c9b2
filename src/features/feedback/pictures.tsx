import { Drawing, type PictureProps } from '../../ui/pictures/drawing'

const star = 'm0-9 2.7 5.9 6.4.7-4.8 4.3 1.4 6.3L0 4l-5.7 3.2 1.4-6.3-4.8-4.3 6.4-.7z'

/** The app on a phone, and the stars that it is given. */
export const FeedbackPicture = ({ size = 144, class: look }: PictureProps) => (
  <Drawing grid={144} size={size} class={look}>
    <rect class="fill-white stroke-green-dark" x="44" y="14" width="56" height="116" rx="9" stroke-width={3} />
    <path class="fill-green" d="M45.5 23a7.500 7.500 0 0 1 7.500-7.500h38a7.500 7.500 0 0 1 7.500 7.500v11h-53z" />
    <path class="stroke-line-strong" d="M54 48h36M54 58h24M54 104h36M54 114h18" stroke-width={4} />
    <path
      class="fill-white stroke-green-line"
      d="M18 64h108a8 8 0 0 1 8 8v16a8 8 0 0 1-8 8H82l-10 9-10-9H18a8 8 0 0 1-8-8V72a8 8 0 0 1 8-8z"
      stroke-width={2.5}
    />
    {[28, 50, 72, 94, 116].map((x, index) => (
      <path key={x} class={index < 4 ? 'fill-sun' : 'fill-line-strong'} d={star} transform={`translate(${x} 81)`} />
    ))}
  </Drawing>
)
