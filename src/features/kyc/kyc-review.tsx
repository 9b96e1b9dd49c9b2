import { CircleX } from 'lucide-preact'
import {
  getLastSubmittedDate,
  getStatusUpdatedDate,
  isFlagged,
  type KycDocument,
  type UserKycModel,
} from '../../backend/kyc/user-kyc-model'
import { capitalize } from '../../core/text-checks'
import { getString, type TextKey } from '../../texts/localization'
import { SimpleTimelineView, TimelineView } from '../../ui/lists/timeline-view'
import { StepSign } from './signs'

const reasons: readonly [document: KycDocument, text: TextKey][] = [
  ['aadhaar', 'invalid_aadhar_proof'],
  ['pan', 'invalid_pan_proof'],
  ['business', 'invalid_work_proof'],
]

interface Props {
  kyc: UserKycModel
  hasFailed: boolean
}

/** The way of a KYC through its review, and what was wrong with one that has failed. */
export const KycReview = ({ kyc, hasFailed }: Props) => {
  const pending = capitalize(getString('pending'))
  const lineColor = hasFailed ? 'bg-green' : 'bg-line-strong'
  return (
    <div class="py-4">
      {hasFailed && (
        <div class="mb-8 px-4">
          <h2 class="h4_20ptBold text-ink">{getString('kyc_fill_details')}</h2>
          <p class="body2_14ptRegular mt-2 text-ink-soft">{getString('kyc_status_title')}</p>
        </div>
      )}
      <TimelineView
        type="TOP"
        header={getLastSubmittedDate(kyc)}
        text={getString('kyc_details_recieved_zorvi')}
        icon={<StepSign kind="done" />}
        lineColor={lineColor}
        hasDottedLine
      />
      <TimelineView
        type="CENTER"
        header={hasFailed ? getStatusUpdatedDate(kyc) : pending}
        text={getString('kyc_details_review_zorvi')}
        icon={<StepSign kind={hasFailed ? 'done' : 'pending'} />}
        isLoading={!hasFailed}
        lineColor={lineColor}
        hasDottedLine
      />
      <TimelineView
        type="BOTTOM"
        header={hasFailed ? undefined : pending}
        text={getString(hasFailed ? 'kyc_failed' : 'kyc_details_reviewed_zorvi')}
        icon={<StepSign kind={hasFailed ? 'failed' : 'pending'} />}
        isLoading={!hasFailed}
        lineColor={lineColor}
        textStyle={`subTitle1_16ptMedium ${hasFailed ? 'text-red' : 'text-ink'}`}
      />
      {hasFailed && (
        <section class="mt-8 flex flex-col gap-4">
          <h2 class="subTitle1_16ptBold px-4 text-ink">{getString('why_kyc_failed')}</h2>
          {reasons
            .filter(([document]) => isFlagged(kyc, document))
            .map(([document, text]) => (
              <SimpleTimelineView key={document} icon={<CircleX class="text-red" />} size={20} text={getString(text)} />
            ))}
        </section>
      )}
    </div>
  )
}
