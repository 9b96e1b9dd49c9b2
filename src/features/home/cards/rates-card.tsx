/*
 * Draws commodities as a row of tiles that scrolls sideways, below the card's title and subtitle.
 * `readMandiRates` gives each tile a title, a picture and an action, which `Tappable` takes over.
 * The button under the row appears only if it comes with an action, which then goes through
 * `runAction`.
 */
import { recordReader, rows } from '../../../backend/records/fields'
import { PrimaryButton } from '../../../ui/buttons/button'
import { CommodityPlaceholder } from '../../../ui/pictures/commodity-placeholder'
import { UniversalMediaView } from '../../../ui/pictures/universal-media-view'
import { bandColor, Tappable, Words } from './card-elements'
import { action, button, type CardProps, picture, wording } from './card-records'
import { runAction } from './run-action'

const readTile = recordReader({ title: wording('title'), image: picture('image'), action })

export const readMandiRates = recordReader({ button, commodities: rows('items', readTile) })

/**
 * Side of the placeholder, and the measure for a picture that comes without its own.
 */
const usualSize = 96

const Tile = ({ title, image, action }: ReturnType<typeof readTile>) => {
  // The two defaults work apart and only for undefined: a picture sent with a width of 60 and no
  // height is drawn 60 by 96.
  const { address, type, width = usualSize, height = usualSize } = image
  // One element serves as placeholder and as error view, so a picture that fails looks like one
  // still to come. It keeps the usual size even where the picture has another.
  const placeholder = <CommodityPlaceholder size={usualSize} />
  return (
    <Tappable
      action={action}
      class="flex h-full w-30 flex-col items-center rounded bg-white p-2 text-center shadow-sm shadow-shadow"
    >
      <UniversalMediaView
        imagePath={address}
        mediaTypeEnum={type}
        width={width}
        height={height}
        placeholder={placeholder}
        errorView={placeholder}
      />
      <Words of={title} class="subTitle2_14ptMedium my-auto pt-2 text-ink" />
    </Tappable>
  )
}

type Props = CardProps<ReturnType<typeof readMandiRates>>

/** What commodities cost today, each leading to its mandis. */
export const MandiRateCard = ({ header, content: { button, commodities } }: Props) => (
  <section class="my-2 py-4" style={{ backgroundColor: bandColor(header.background) }}>
    <Words of={header.title} as="h2" class="h4_20ptBold px-4 text-ink" />
    <Words of={header.subtitle} as="p" class="caption12ptRegular mt-1 px-4 text-ink" />
    <ul class="mt-4 flex gap-3 overflow-x-auto px-4 pb-1 [scrollbar-width:none]">
      {commodities.map((commodity, index) => (
        <li key={index} class="shrink-0">
          <Tile {...commodity} />
        </li>
      ))}
    </ul>
    {button?.action && (
      <div class="px-4 pt-4">
        <PrimaryButton id={button.action.route} title={button.title.text} onTap={() => runAction(button.action!)} />
      </div>
    )}
  </section>
)
