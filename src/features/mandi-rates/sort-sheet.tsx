import type { MandiSorting } from '../../backend/mandi-rates/mandi'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { RadioMark } from '../../ui/fields/check-box'
import { BaseSheet } from '../../ui/overlays/base-sheet'
import { openSheet } from '../../ui/overlays/open-overlay'

interface Props {
  sortings: readonly MandiSorting[]
  /** The name of the order in force. */
  chosen: string | undefined
}

/** The orders in which the mandis can stand. */
class SortSheet extends BaseSheet<Props> {
  override getTitle() {
    return getString('sortBy')
  }

  override sendLoadEvent() {
    sendGlobalEvent('app_mandi_rate_mandi_sort_popup', 'PAGE_LOAD')
  }

  private readonly choose = (sorting: MandiSorting) => {
    sendGlobalEvent('app_mandi_rate_mandi_sort_submit', 'CLICK', { action: sorting.name })
    this.context?.close(sorting)
  }

  override getBody() {
    const { sortings, chosen } = this.props
    return sortings.map((sorting) => (
      <Pressable
        key={sorting.name}
        isSelected={sorting.name === chosen}
        onTap={() => this.choose(sorting)}
        class={`flex w-full items-center gap-4 border-line border-b px-4 py-4 text-left text-ink ${sorting.name === chosen ? 'subTitle1_16ptMedium' : 'subTitle1_16ptRegular'}`}
      >
        <RadioMark isSelected={sorting.name === chosen} />
        {sorting.name}
      </Pressable>
    ))
  }
}

/** Nothing when he has kept the order. */
export const chooseSorting = (props: Props) => openSheet<MandiSorting>(<SortSheet {...props} />).closed
