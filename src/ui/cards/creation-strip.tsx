import { CircleAlert, CircleCheck } from 'lucide-preact'
import type { CreationNotice } from '../../core/once/creation'
import { getString, type TextKey } from '../../texts/localization'

const looks = {
  failed: { Icon: CircleAlert, ground: 'bg-red-soft', sign: 'text-red' },
  unsure: { Icon: CircleAlert, ground: 'bg-amber-soft', sign: 'text-amber-dark' },
  created: { Icon: CircleCheck, ground: 'bg-green-soft', sign: 'text-green-dark' },
}

/** Says at the head of a page how something stands, for as long as that is so. */
export const NoticeStrip = ({ kind, text, id }: { kind: CreationNotice; text: string; id?: string | undefined }) => {
  const { Icon, ground, sign } = looks[kind]
  return (
    <p role="alert" data-testid={id} class={`body2_14ptMedium flex items-center gap-3 px-4 py-3 text-ink ${ground}`}>
      <Icon size={24} strokeWidth={1.5} class={`shrink-0 ${sign}`} />
      {text}
    </p>
  )
}

interface Props {
  notice: CreationNotice | undefined
  texts: Record<CreationNotice, TextKey>
  id?: string
}

/** The same of what is being created. */
export const CreationStrip = ({ notice, texts, id }: Props) =>
  notice ? <NoticeStrip kind={notice} text={getString(texts[notice])} id={id} /> : null
