/*
 * Draws the role part of the profile form: a card for each entry of roles, and under them either a
 * short note or the explanation with a button for customer care. The profile's roleChangeAllowed
 * decides both whether the cards are enabled and which of the two stands below. A tap on a card
 * only writes to role.value of the controller, and nothing is saved here.
 */
import { Phone } from 'lucide-preact'
import { AppPreferences } from '../../core/app-preferences'
import { sendGlobalEvent } from '../../platform/analytics'
import { getString } from '../../texts/localization'
import { SecondaryButton } from '../../ui/buttons/button'
import { RoleCard } from '../../ui/cards/role-card'
import { openManagedClientCallSheet } from '../../ui/overlays/call-sheets/managed-client-call-sheet'
import { type EditProfileController, roles } from './edit-profile-controller'

/**
 * Goes to both the analytics event and the call sheet, so that the two name the same origin.
 */
const helpScreen = 'profile_role_change'

function callCustomerCare() {
  sendGlobalEvent('app_help', 'CLICK', { screen: helpScreen })
  void openManagedClientCallSheet({ message: getString('contact_role_change_query_lbl'), helpScreen })
}

/** Why he can't change it himself, and who can. */
const LockedRole = () => (
  <>
    <p class="body2_14ptRegular text-ink">{AppPreferences.roleChangeReason || getString('role_change_message')}</p>
    <p class="body2_14ptRegular text-ink-soft">{getString('contact_role_change_query')}</p>
    <SecondaryButton
      id="btnCallCustomerCare"
      title={getString('call_customer_care')}
      icon={<Phone size={20} strokeWidth={1.5} />}
      iconSide="right"
      onTap={callCustomerCare}
    />
  </>
)

/** What the trader does in the market. */
export const RoleSection = ({ controller }: { controller: EditProfileController }) => {
  const { role, profile } = controller
  return (
    <section class="flex flex-col gap-4 px-4 pt-6 pb-6">
      <h2 class="subTitle1_16ptBold text-ink">{getString('yourRole')}</h2>
      {roles.map((card) => (
        <RoleCard
          key={card.label}
          id={`tvRole${card.label}`}
          role={card}
          isSelected={card === role.value}
          isEnabled={profile.roleChangeAllowed}
          onTap={() => {
            // Must be the very object out of roles: isSelected compares by identity, and a copy
            // with the same label would leave no card selected.
            role.value = card
          }}
        />
      ))}
      {profile.roleChangeAllowed ? (
        <p class="caption12ptRegular text-ink-soft">{getString('yourRole1')}</p>
      ) : (
        <LockedRole />
      )}
    </section>
  )
}
