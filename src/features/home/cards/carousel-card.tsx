import type { BannerEnum } from '../../../backend/records/banner-model'
import { choice, inside, recordReader, rows, text, unlessEmpty } from '../../../backend/records/fields'
import { BannerPage } from '../../../ui/cards/banner-page'
import { Carousel } from '../../../ui/cards/carousel'
import { action, type CardProps, color } from './card-records'
import { runAction } from './run-action'

const readBanner = recordReader({
  viewType: choice<BannerEnum>('view_type', { 0: 'CONTENT', 1: 'IMAGE' }, 'NONE', 'CONTENT'),
  image: text('image'),
  cardColor: color('bg_card'),
  title: text('title'),
  titleColor: color('title_color'),
  body: text('sub_title'),
  bodyColor: color('sub_title_color'),
  button: inside('button', text('btn_text')),
  buttonColor: inside('button', color('btn_bg_color')),
  buttonTextColor: inside('button', color('btn_text_color')),
  action,
})

export const readCarouselBanners = unlessEmpty(recordReader({ banners: rows('items', readBanner) }))

type Props = CardProps<NonNullable<ReturnType<typeof readCarouselBanners>>>

/** What the operator promotes, one banner after the other. */
export const CarouselBannersCard = ({ content: { banners } }: Props) =>
  banners.length > 0 && (
    <Carousel
      secondsPerPage={4}
      pages={banners.map((banner, index) => (
        <BannerPage
          key={index}
          id={banner.action?.route ?? 'banner'}
          banner={banner}
          onTap={banner.action && (() => runAction(banner.action!))}
        />
      ))}
    />
  )
