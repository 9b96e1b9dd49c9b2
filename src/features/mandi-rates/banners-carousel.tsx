/*
 * Turns banner records into the pages of a carousel that gives each page five seconds. Without
 * banners it draws nothing. A page can be tapped only where leadsOn accepts its banner.
 */
import type { BannerModel } from '../../backend/records/banner-model'
import { getDisplayName } from '../../backend/records/localized-string'
import { getString } from '../../texts/localization'
import { type Banner, BannerPage } from '../../ui/cards/banner-page'
import { Carousel } from '../../ui/cards/carousel'
import { leadsOn } from './banner-taps'

interface Props {
  banners: readonly BannerModel[]
  /**
   * Receives the record as it came, not the localized copy that is drawn, and its position counted
   * from 0.
   */
  onTap: (banner: BannerModel, index: number) => unknown
}

/**
 * The spread stands first, so that the resolved texts replace the localized fields of the same
 * names.
 */
const inOwnLanguage = (banner: BannerModel): Banner => ({
  ...banner,
  image: getDisplayName(banner.image),
  title: getDisplayName(banner.title),
  body: getDisplayName(banner.body),
  button: getString('getNow'),
})

/** What the operator has to say to those who look at the rates. */
export const BannersCarousel = ({ banners, onTap }: Props) =>
  banners.length > 0 && (
    <Carousel
      secondsPerPage={5}
      pages={banners.map((banner, index) => (
        <BannerPage
          key={banner.id}
          id="rate_banner"
          banner={inOwnLanguage(banner)}
          onTap={leadsOn(banner) ? () => onTap(banner, index) : undefined}
        />
      ))}
    />
  )
