import type { CommodityChoice } from '../../backend/commodity-choice'
import { type CommodityPickerMapModel, getCategoryName } from '../../backend/records/commodity-picker-model'
import { Shimmer } from '../skeletons/shimmer'
import { CommodityPickerListItem } from './commodity-picker-list-item'

interface Props {
  categories: readonly CommodityPickerMapModel[]
  choice: CommodityChoice
  /** Numbers the rows from above, headers included, and points a newcomer at the mark of the first commodity. */
  isNumbered?: boolean
  showToolTip?: boolean
}

/** Stays in sight until the next category comes. */
const CommodityPickerListHeaderItem = ({ title }: { title: string }) => (
  <h2 class="subTitle2_14ptMedium sticky top-0 z-1 bg-ground px-4 py-2 text-ink-soft">{title}</h2>
)

/** The commodities under their categories. It scrolls with the page on which it lies. */
export const CommodityPickerList = ({ categories, choice, isNumbered = false, showToolTip = false }: Props) => {
  const { selectedIds, isSingleSelection, select } = choice
  let row = 0
  return (
    <>
      {categories.map((category) => {
        const first = row + 1
        row = first + category.commodities.length
        return (
          <section key={first}>
            <CommodityPickerListHeaderItem title={getCategoryName(category)} />
            <ul class="bg-white">
              {category.commodities.map((commodity, index) => (
                <li key={commodity.id} class="[contain-intrinsic-size:auto_73px] [content-visibility:auto]">
                  <CommodityPickerListItem
                    commodity={commodity}
                    isSelected={selectedIds.value.has(commodity.id)}
                    isSingleSelection={isSingleSelection}
                    onTap={select}
                    index={isNumbered ? first + index : -1}
                    showToolTip={showToolTip && first + index === 1}
                  />
                </li>
              ))}
            </ul>
          </section>
        )
      })}
    </>
  )
}

/** What stands in the list's place until the commodities are there. */
export const CommodityPickerShimmer = () =>
  Array.from({ length: 15 }, (_, row) => (
    <div key={row} class="flex items-center gap-4 px-4 py-1">
      <Shimmer class="size-16 rounded-full" />
      <div class="flex flex-1 flex-col gap-2">
        <Shimmer class="h-4 w-1/2 rounded-full" />
        <Shimmer class="h-3 w-1/3 rounded-full" />
      </div>
    </div>
  ))
