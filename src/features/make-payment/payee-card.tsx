import { ArrowLeft, Building2 } from 'lucide-preact'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { getUserRoleEnum } from '../../core/app-preferences'
import { getString } from '../../texts/localization'
import { TextWithIcon } from '../../ui/cards/text-with-icon'
import { ToolBarAction } from '../../ui/pages/tool-bar-action'
import { PersonPicture } from '../../ui/pictures/person-picture'

const photoSize = 60

interface Props {
  party: UserAgentModel | undefined
  onBack: () => unknown
}

/** Whom a buyer pays, or from whom a supplier has got his money. It stands at the head of the page. */
export const PayeeCard = ({ party, onBack }: Props) => {
  const isBuyer = getUserRoleEnum() === 'ca'
  return (
    <header class="relative flex shrink-0 flex-col items-center gap-0.5 bg-white px-14 pt-[calc(env(safe-area-inset-top)+12px)] pb-3 text-center">
      <div class="absolute top-[env(safe-area-inset-top)] left-1 mt-1">
        <ToolBarAction
          icon={<ArrowLeft size={24} strokeWidth={1.5} />}
          label={getString('goBack')}
          id="btn_back"
          onTap={onBack}
        />
      </div>
      <PersonPicture imageUrl={party?.profileImage} role={party?.role === 'ca' ? 'ca' : 'la'} size={photoSize} />
      <p class={`overLine10ptRegular mt-1 ${isBuyer ? 'text-ink-soft' : 'text-berry'}`}>
        {getString(isBuyer ? 'payingTo' : 'txt_payee').toUpperCase()}
      </p>
      <h1 class="subTitle1_16ptBold wrap-anywhere text-ink">{party?.firstName}</h1>
      {party?.businessName && (
        <TextWithIcon title={party.businessName} icon={<Building2 size={12} class="shrink-0 text-berry" />} />
      )}
    </header>
  )
}
