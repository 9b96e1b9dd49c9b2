import { Banknote, CircleCheck, CircleX, Clock, Landmark } from 'lucide-preact'
import type { ComponentType } from 'preact'
import { isAddress } from '../../ui/pictures/media-type'
import { ZorviMark } from '../../ui/pictures/zorvi-mark'

type Picture = ComponentType<{ size: number; strokeWidth?: number }>

const pictures: readonly (readonly [name: RegExp, Picture])[] = [
  [/check|correct|accept/, CircleCheck],
  [/later|pending|watch/, Clock],
  [/error|fail|reject|cancel/, CircleX],
  [/cash/, Banknote],
  [/zorvi/, ZorviMark],
]

/** In place of an address the back end may name a picture of the app itself, as "assets/illustration/later.svg". */
export const getOwnPicture = (icon: string): Picture | undefined =>
  !icon || isAddress(icon) ? undefined : (pictures.find(([name]) => name.test(icon))?.[1] ?? Landmark)
