import { Building2 } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getString, type TextKey } from '../../texts/localization'
import { ZorviMark } from '../pictures/zorvi-mark'
import { RatedPhoto } from './rating'
import { TextWithIcon } from './text-with-icon'

/** What a shared picture shows, under the sign of the app. */
export const ShareHead = ({ title, subtitle }: { title: string; subtitle?: string }) => (
  <header class="flex flex-col items-center gap-2 bg-green-dark px-4 pt-8 pb-5 text-white">
    <ZorviMark color="white" size={56} />
    <h1 class="h4_20ptMedium text-center">{title}</h1>
    {subtitle && <p class="body2_14ptRegular text-center">{subtitle}</p>}
  </header>
)

interface SharePartyProps {
  side: 'ca' | 'la'
  label?: TextKey | undefined
  name: string
  businessName?: string | undefined
  imageUrl?: string | undefined
  rating: string
  /** What else distinguishes him. */
  children?: ComponentChildren
}

/** One of the two between whom something was agreed or paid. */
export const ShareParty = ({ side, label, name, businessName, imageUrl, rating, children }: SharePartyProps) => (
  <div class="flex items-center gap-6 px-4">
    <RatedPhoto imageUrl={imageUrl} rating={rating} role={side} />
    <div class="flex min-w-0 flex-col gap-1 text-ink">
      {label && <p class="caption12ptRegular text-ink-soft">{getString(label)}</p>}
      <p class="subTitle1_16ptBold wrap-anywhere">{name}</p>
      {businessName && (
        <TextWithIcon title={businessName} icon={<Building2 size={16} class="shrink-0 text-ink-faint" />} />
      )}
      {children}
    </div>
  </div>
)

const Line = () => <span class="ml-16 block h-6 w-px bg-blue" />

/** Leads from the one to the other, and says what is between them. */
export const ShareLink = ({ text }: { text: string }) => (
  <>
    <Line />
    <p class="caption12ptBold ml-8 w-fit rounded-full bg-linear-to-r from-blue to-blue-dark px-4 py-1.5 text-white">
      {text}
    </p>
    <Line />
  </>
)
