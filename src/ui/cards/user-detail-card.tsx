import { Building2, MapPin, Phone } from 'lucide-preact'
import type { ComponentChildren } from 'preact'
import { getString } from '../../texts/localization'
import { TextWithIcon } from './text-with-icon'

interface Props {
  name: string
  /** His place as it is shown, such as "Nashik (Maharashtra)". */
  location: string
  /** A `RatedPhoto`, where his picture is shown. */
  photo?: ComponentChildren
  phone?: string | undefined
  businessName?: string | undefined
  /** Stands before the name of the business. */
  businessIcon?: ComponentChildren
  /** What he trades in, the names joined by commas. */
  commodities?: string | undefined
  class?: string
}

/** Who a trader is, at the head of an order, a bill or a profile. */
export const UserDetailCard = ({
  name,
  location,
  photo,
  phone,
  businessName,
  businessIcon = <Building2 size={12} class="shrink-0 text-berry" />,
  commodities,
  class: look = 'p-4',
}: Props) => (
  <div class={`flex flex-col items-center gap-2 text-center ${look}`}>
    {photo}
    <p class="subTitle1_16ptBold wrap-anywhere text-ink" data-testid="tv_organization">
      {name}
    </p>
    {location && (
      <TextWithIcon
        id="tv_location_value"
        title={location}
        icon={<MapPin size={12} class="shrink-0" />}
        class="caption12ptRegular gap-1 text-ink-soft"
      />
    )}
    {(phone || businessName) && (
      <div class="flex max-w-full items-start justify-center gap-x-4 gap-y-2 tight:flex-wrap text-left">
        {phone && (
          <TextWithIcon
            title={phone}
            icon={<Phone size={12} class="shrink-0 text-berry" />}
            isIconAtTop
            class="caption12ptMedium shrink-0 gap-1 text-ink"
          />
        )}
        {businessName && (
          <TextWithIcon title={businessName} icon={businessIcon} isIconAtTop class="caption12ptMedium gap-1 text-ink" />
        )}
      </div>
    )}
    {commodities && (
      <p class="caption12ptRegular max-w-full truncate text-ink" data-testid="tv_commodity">
        {getString('commodities')}: <span class="subTitle2_14ptMedium">{commodities}</span>
      </p>
    )}
  </div>
)
