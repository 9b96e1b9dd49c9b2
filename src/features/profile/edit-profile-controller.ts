import { computed, type Signal, signal } from '@preact/signals'
import { editOwnProfile } from '../../backend/profile-edit'
import { getDisplayAddress } from '../../backend/records/district'
import { farm, isFarm } from '../../backend/records/farm'
import type { LocationModel } from '../../backend/records/location-model'
import type { UserProfileData } from '../../backend/records/user-profile-data'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { Submit } from '../../core/once/submit'
import type { Outcome } from '../../core/outcome'
import { currentSession } from '../../core/session'
import { tidyName } from '../../core/text-checks'
import { storedUpload } from '../../core/upload-list'
import { sendGlobalEvent } from '../../platform/analytics'
import type { TextKey } from '../../texts/localization'
import { zorviAppRoles } from '../../ui/cards/role-card'
import { getOwnPhotos } from './own-photos'

const { userData } = UserProfileSingleton

export const roles = [zorviAppRoles.supplier, zorviAppRoles.agent, zorviAppRoles.farmer]

const nameRole = ({ role, isFarmer }: Pick<UserProfileData, 'role' | 'isFarmer'>) => (isFarmer ? 'farmer' : role)

/** What a trader changes about himself. Nothing of it counts before he sends it, apart from a new photo. */
export class EditProfileController {
  private readonly opened = userData.peek()!
  readonly photos = getOwnPhotos()
  readonly name = signal(this.opened.firstName)
  readonly businessName = signal(this.savedBusinessName)
  readonly mobileNumber = signal(this.opened.username || AppPreferences.mobileNumber)
  readonly place = signal<LocationModel>(this.opened.district)
  readonly location = signal(this.opened.district.districtId && getDisplayAddress(this.opened.district))
  readonly role = signal(
    roles.find(({ type, isFarmer }) => type === this.opened.role && isFarmer === this.opened.isFarmer),
  )

  /** As the back end has him. */
  get profile(): UserProfileData {
    return userData.value ?? this.opened
  }

  /** A farm has no name of its own. */
  private get savedBusinessName() {
    const { businessName } = this.profile
    return isFarm(businessName) ? '' : businessName
  }

  readonly photo = computed(() => {
    const latest = this.photos.files.value.at(-1)
    const { profileImage } = this.profile
    if (latest && (latest.state !== 'stored' || latest.url === profileImage)) return latest
    return profileImage ? storedUpload(profileImage) : undefined
  })

  readonly isFarmer = computed(() => (this.role.value ?? this.profile).isFarmer)

  readonly hasNewRole = computed(() => {
    const { role, isFarmer } = this.profile
    return this.role.value !== undefined && (this.role.value.type !== role || this.role.value.isFarmer !== isFarmer)
  })

  readonly hasChanges = computed(
    () =>
      this.hasNewRole.value ||
      this.name.value !== this.profile.firstName ||
      (!this.isFarmer.value && this.businessName.value !== this.savedBusinessName) ||
      this.place.value.districtId !== this.profile.district.districtId,
  )

  /** Once his papers are with the operator, customer care changes his names. */
  get areNamesLocked() {
    const { kyc, dataUploadCompleted } = this.profile
    return kyc === 'APPROVED' || (kyc === 'PENDING' && dataUploadCompleted)
  }

  /** The business of somebody who was a farmer so far has none yet. */
  get isBusinessNameLocked() {
    return this.areNamesLocked && this.savedBusinessName !== ''
  }

  readonly setPlace = (place: LocationModel) => {
    this.place.value = place
    this.location.value = getDisplayAddress(place)
  }

  /** What is missing; nothing when the profile can be sent. */
  findMistake(): TextKey | undefined {
    const number = this.mobileNumber.peek()
    const mistakes: readonly [isWrong: boolean, text: TextKey][] = [
      [!this.name.peek().trim(), 'enter_name'],
      [!this.isFarmer.peek() && !this.businessName.peek().trim(), 'toast_enter_business'],
      [!number, 'toast_enter_number'],
      [number.length < 10, 'toast_number_invalid'],
      [!this.place.peek().districtId, 'toast_enter_location'],
      [this.photos.isUploading.peek(), 'photoUploadInProgress'],
    ]
    return mistakes.find(([isWrong]) => isWrong)?.[1]
  }

  /** What he leaves alone goes back as it came: it may be locked. */
  private readName(text: Signal<string>, saved: string) {
    return text.peek() === saved ? saved : tidyName(text.peek())
  }

  /** A farmer isn't asked for it. The one that he has stays, for the day on which he trades again. */
  private getBusinessName() {
    const { businessName, untold } = this.profile
    if (!this.isFarmer.peek()) return this.readName(this.businessName, this.savedBusinessName)
    return businessName || (untold.includes('business_name') ? '' : farm)
  }

  private getChanges() {
    const isFarmer = this.isFarmer.peek()
    return {
      firstName: this.readName(this.name, this.profile.firstName),
      businessName: this.getBusinessName(),
      role: this.role.peek()?.type ?? this.profile.role,
      isFarmer,
      // Of a new place the coordinates come with the answer.
      district: { lat: '', long: '', state: 0, ...this.place.peek() },
    }
  }

  private tellSubmit(changes: ReturnType<EditProfileController['getChanges']>) {
    sendGlobalEvent('app_profile_edit_submit', 'CLICK', {
      name: this.name.peek() || null,
      business_name: this.businessName.peek() || null,
      number: this.mobileNumber.peek() || null,
      location: this.location.peek() || null,
      ...(changes.role !== this.profile.role && { new_role: nameRole(changes), prev_role: nameRole(this.profile) }),
    })
  }

  /** Ends the session of a trader who has changed the side of the market. */
  readonly save = new Submit(async (): Promise<Outcome<unknown>> => {
    const session = currentSession()
    const changes = this.getChanges()
    this.tellSubmit(changes)
    const outcome = await editOwnProfile('all', changes)
    if (session.isOver) return { status: 'ended' }
    return outcome
  }).run
}
