/*
 * A text field for the commodity with a list of suggestions under it. Typing goes through change,
 * which drops the form's commodityId and passes the text to CommoditySuggestions; tapping a name
 * goes through choose, which closes the list and gives the commodity to the form. A name that was
 * merely typed therefore leaves the id empty.
 */
import { Component, createRef } from 'preact'
import type { CommodityModel } from '../../backend/records/commodity-model'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { TextField } from '../../ui/fields/text-field'
import { CommoditySuggestions } from './commodity-suggestions'
import type { PostForm } from './post-form'

/** Until then a tap on a name may still have to act. */
const untilChosen = 300

/** Which commodity it is: chosen from those that are suggested for a typed name, or left as it was typed. */
export class CommodityField extends Component<{ form: PostForm }> {
  private readonly suggestions = new CommoditySuggestions()
  private readonly place = createRef<HTMLDivElement>()

  /**
   * Also stops a search that is still waiting for a pause in typing.
   */
  override componentWillUnmount() {
    this.suggestions.close()
  }

  /**
   * An id chosen earlier no longer fits the edited text: choose "Rice", add a letter, and the id
   * is empty again.
   */
  private readonly change = (text: string) => {
    this.props.form.commodityId.value = ''
    this.suggestions.suggest(text)
  }

  private readonly choose = (commodity: CommodityModel) => {
    this.suggestions.close()
    this.props.form.chooseCommodity(commodity)
    const { activeElement } = document
    // In another field he may be typing already.
    if (activeElement instanceof HTMLElement && this.place.current?.contains(activeElement)) activeElement.blur()
  }

  /** Whoever goes on to another field has said what he means. */
  private readonly leave = ({ relatedTarget }: FocusEvent) => {
    // relatedTarget is what receives the focus. It is null when nothing does, and then the list
    // stays open, as it does when the focus moves to something other than an input.
    if (relatedTarget instanceof HTMLInputElement) setTimeout(this.suggestions.close, untilChosen)
  }

  private list() {
    const { isOpen, isLoading, failure, value } = this.suggestions
    if (!isOpen.value) return null
    // Loading outranks a failure. With neither, an empty result shows no list at all.
    const notice = isLoading.value ? 'loading' : failure.value && 'noDataAvailable'
    if (!notice && value.value.length === 0) return null
    return (
      <ul class="absolute inset-x-0 top-full z-10 mt-1 max-h-60 overflow-y-auto rounded bg-white shadow-lg shadow-shadow ring-1 ring-line">
        {notice ? (
          <li class="body2_14ptRegular px-4 py-3 text-ink-soft">{getString(notice)}</li>
        ) : (
          value.value.map((commodity) => (
            <li key={commodity.id}>
              <Pressable onTap={() => this.choose(commodity)} class="w-full px-4 py-3 text-left">
                <span class="body2_14ptRegular text-ink" data-testid="tv_commodity">
                  {commodity.name}
                </span>
              </Pressable>
            </li>
          ))
        )}
      </ul>
    )
  }

  /**
   * Focusout bubbles, unlike blur, so the wrapper hears it from the field and from the rows.
   */
  override render({ form }: { form: PostForm }) {
    return (
      <div ref={this.place} class="relative" onFocusOut={this.leave}>
        <TextField
          id="et_search_commodity"
          controller={form.texts.commodity}
          labelText={getString('commodityAvailable')}
          enterKeyHint="next"
          onChanged={this.change}
        />
        {this.list()}
      </div>
    )
  }
}
