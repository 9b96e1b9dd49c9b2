import type { KycDocument, UserKycModel } from '../backend/kyc/user-kyc-model'
import { openScreen } from './open-screen'

export interface KycStatusProps {
  /** The opener's name in the events: "profile", "referral" or "deeplink". */
  screen: string
}

/** How far the trader's KYC has got, and the way to do it. Resolves when he has left it. */
export const checkKycStatus = (screen: string) =>
  openScreen<never, KycStatusProps>(
    () => import('../features/kyc/kyc-status-screen').then(({ KycStatusScreen }) => KycStatusScreen),
    { screen },
    { link: ['kyc_details'] },
  ).closed

/** Explains how a trader gets the credit line, which begins with his KYC. */
export const openKycHelpScreen = () =>
  void openScreen(
    () => import('../features/kyc/kyc-help-screen').then(({ KycHelpScreen }) => KycHelpScreen),
    {},
    { link: ['kyc_help'] },
  )

export interface KycDocumentsProps {
  kyc: UserKycModel
  /** Takes each record that the list shows; nothing while nobody knows how new papers stand. */
  onRead?: ((kyc: UserKycModel | undefined) => void) | undefined
}

/** The documents of the KYC, each with the way to its form. */
export const checkKycDocumentStatus = (kyc: UserKycModel, onRead?: KycDocumentsProps['onRead']) =>
  void openScreen<never, KycDocumentsProps>(
    () => import('../features/kyc/kyc-document-list').then(({ KycDocumentList }) => KycDocumentList),
    { kyc, onRead },
  )

export interface KycFormProps {
  kyc: UserKycModel
  document: KycDocument
}

/** The form of one document; true once it has been saved. */
export const kycFormIntent = (props: KycFormProps) =>
  openScreen<true, KycFormProps>(() => import('../features/kyc/kyc-form').then(({ KycForm }) => KycForm), props).closed

/** Says that all documents have been received, in place of their list. */
export const kycSubmittedIntent = () =>
  void openScreen(
    () => import('../features/kyc/kyc-submitted-screen').then(({ KycSubmittedScreen }) => KycSubmittedScreen),
    {},
    { way: 'replaceTop' },
  )
