/*
 * Shows a trader's photo in a circle through NetworkImageView, with a placeholder that depends on
 * the role; when no role is given, PersonPlaceholder falls back to 'ca'.
 */
import type { RoleEnum } from '../../core/app-preferences'
import { NetworkImageView, type PictureSettings } from './network-image-view'
import { PersonPlaceholder } from './person-placeholder'

interface Props extends Pick<PictureSettings, 'id' | 'class'> {
  imageUrl: string | null | undefined
  role?: RoleEnum
  size: number
}

/** The face of a trader. His name always stands beside it. */
export const PersonPicture = ({ role, size, ...picture }: Props) => (
  <NetworkImageView
    {...picture}
    width={size}
    height={size}
    isCircular
    placeholder={<PersonPlaceholder role={role} size={size} />}
  />
)
