import { Drawing, type PictureProps } from './drawing'

interface Props extends PictureProps {
  /** A supplier wears a turban, a commission agent a cap. */
  role?: 'ca' | 'la'
}

/** Stands where a trader's photo is missing. */
export const PersonPlaceholder = ({ size = 48, class: look, role = 'ca' }: Props) => (
  <Drawing grid={48} size={size} class={look}>
    <path class="fill-green-soft" d="M0 0h48v48H0z" />
    <path class="fill-green-line" d="M6 48a18 15.5 0 0 1 36 0z" />
    <rect class="fill-green-line" x="16.5" y="11" width="15" height="19" rx="7.5" />
    {role === 'ca' ? (
      <path class="fill-green" d="m15 17 2.5-8q6.5-2.5 13 0L33 18q-9-2.8-18 0z" />
    ) : (
      <path class="fill-green" d="M13.5 16.5C11.5 9 17 5.5 24.5 6S36 11 34 17q-10-4.5-20.5 0z" />
    )}
  </Drawing>
)
