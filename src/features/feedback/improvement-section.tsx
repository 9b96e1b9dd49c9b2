import type { Signal } from '@preact/signals'
import { getString } from '../../texts/localization'
import { atMost } from '../../ui/fields/text-formatters'
import { FieldFrame, TextInput } from '../../ui/fields/text-input'
import type { FeedbackController } from './feedback-controller'

const Chip = ({ text, isChosen, id, onTap }: { text: string; isChosen: boolean; id: string; onTap: () => void }) => (
  <button
    type="button"
    class={`caption12ptMedium touch-target min-h-9 rounded-[5px] border px-3 py-1.5 ${
      isChosen ? 'border-green bg-green text-white' : 'border-line-strong bg-white text-ink'
    }`}
    aria-pressed={isChosen}
    data-testid={id}
    onClick={onTap}
  >
    {text}
  </button>
)

const longestComment = [atMost(200)]

interface Props {
  controller: FeedbackController
  /** The comment is being written. */
  isWriting: Signal<boolean>
}

/** What should be better: some of the operator's suggestions, or the trader's own words. */
export const ImprovementSection = ({ controller, isWriting }: Props) => {
  const { tags, chosenTags, turnTag, hasComment, turnComment, comment } = controller
  return (
    <div class="flex flex-col gap-4">
      <p class="body2_14ptMedium text-center text-ink">{getString('feedbackPopupImproveSugg')}</p>
      <div class="flex flex-wrap justify-center gap-2">
        {tags.map((tag, index) => (
          <Chip
            key={tag}
            id={`tag${index}`}
            text={tag}
            isChosen={chosenTags.value.includes(tag)}
            onTap={() => turnTag(tag)}
          />
        ))}
        <Chip
          id="tagOthers"
          text={getString('others')}
          isChosen={hasComment.value}
          onTap={() => {
            isWriting.value = false
            turnComment()
          }}
        />
      </div>
      {hasComment.value && (
        <FieldFrame class="block rounded border border-ink-soft px-4 focus-within:border-green focus-within:ring-1 focus-within:ring-green">
          <TextInput
            id="etFeedback"
            label={getString('feedbackHintText')}
            placeholder={getString('feedbackHintText')}
            controller={comment}
            lines={isWriting.value ? 8 : 2}
            autoCapitalize="sentences"
            inputFormatters={longestComment}
            onTap={() => {
              isWriting.value = true
            }}
            class="subTitle1_16ptRegular tight:text-[min(1rem,5cqw)] my-3 block text-ink placeholder:text-ink-soft"
          />
        </FieldFrame>
      )}
    </div>
  )
}
