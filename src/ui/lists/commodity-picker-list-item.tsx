import { type CommodityPickerModel, getCommodityName } from '../../backend/records/commodity-picker-model'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { CheckMark, RadioMark } from '../fields/check-box'
import { CommodityPicture } from '../pictures/commodity-picture'

interface Props {
  commodity: CommodityPickerModel
  isSelected: boolean
  isSingleSelection: boolean
  onTap: (commodity: CommodityPickerModel) => void
  /** Its place in the list, by which a test finds it. */
  index: number
  /** Points a newcomer at the mark. */
  showToolTip: boolean
}

const SelectToolTip = () => (
  <span class="absolute top-1/2 left-2 z-1 mt-2.5 flex flex-col items-start" role="status">
    <span class="ml-3.5 border-x-5 border-x-transparent border-b-5 border-b-navy" />
    <span class="overLine10ptMedium min-w-15 whitespace-nowrap rounded-sm bg-navy px-2 py-0.5 text-center text-white">
      {getString('select').toUpperCase()}
    </span>
  </span>
)

/** A commodity that can be marked. */
export const CommodityPickerListItem = ({
  commodity,
  isSelected,
  isSingleSelection,
  onTap,
  index,
  showToolTip,
}: Props) => {
  const Mark = isSingleSelection ? RadioMark : CheckMark
  return (
    <Pressable
      class={`flex w-full items-center gap-4 pl-4 text-left ${isSelected ? 'bg-green-soft' : 'bg-white'}`}
      id={`cvCommodity_${index}`}
      isSelected={isSelected}
      onTap={() => onTap(commodity)}
    >
      <Mark isSelected={isSelected} />
      {showToolTip && <SelectToolTip />}
      <span class="flex min-w-0 flex-1 items-center gap-4 border-line border-b py-1 pr-4">
        <CommodityPicture imageUrl={commodity.imageUrl} size={64} isCircular />
        <span
          class={`min-w-0 flex-1 break-words ${isSelected ? 'subTitle1_16ptMedium text-green-dark' : 'subTitle1_16ptRegular text-ink'}`}
        >
          {getCommodityName(commodity)}
        </span>
      </span>
    </Pressable>
  )
}
