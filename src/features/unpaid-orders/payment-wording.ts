/*
 * Chooses the texts of the payment screens by the user's role. Both roles share one set of names,
 * each leading to a text key of its own, so that screens ask for a name and need not know the
 * role.
 */
import { getUserRoleEnum, type RoleEnum } from '../../core/app-preferences'
import { getString, type TextKey } from '../../texts/localization'

/** A buyer pays his suppliers; a supplier records what his buyers have paid. */
const wordings = {
  ca: {
    selectOrder: '100_MP_CA_select_order_for_payment',
    newOrder: '100_MP_CA_pay_for_new_order',
    filterByParty: '100_MP_CA_select_supplier',
    howToFilter: '100_MP_CA_tap_to_filter_supplier',
    selectOther: '103_MP_CA_select_other_suplier',

    newPayment: '106_MP_LA_make_new_payment',
    detailsForNewPayment: '106_MP_CA_add_details_tool_tip_text',
    nothingUnpaid: 'header_unsettled_order',
    partyDetails: 'ezorvi_loader_details',
    selectParty: 'ezorvi_select_loader',
    amountNow: 'amountToPayNow',
    date: 'labelArrivalDate_optional',
    fileHint: 'underline_txt_multiplefiles_ca',
  },
  la: {
    selectOrder: '108_MP_LA_select_order_to_record',
    newOrder: '108_MP_LA_record_for_new_order',
    filterByParty: '108_MP_LA_select_buyer',
    howToFilter: '108_MP_LA_tap_to_filter_buyer',
    selectOther: '103_MP_CA_select_other_buyer',

    newPayment: '114_MP_LA_record_new_payment',
    detailsForNewPayment: '114_MP_LA_add_details_tool_tip_text',
    nothingUnpaid: 'header_unsettled_order_la',
    partyDetails: 'buyer_details',
    selectParty: 'select_buyer',
    amountNow: 'amountToPayNow_la',
    date: 'labelDispatchDate_optional',
    fileHint: 'underline_txt_multiplefiles_la',
  },
} as const satisfies Record<RoleEnum, Record<string, TextKey>>

/**
 * The role is read at each call, not once at loading. For example, `selectParty` leads to
 * `ezorvi_select_loader` for `ca` and to `select_buyer` for `la`. Names are taken from `ca`, so a
 * new one has to be added to `la` as well.
 */
export const getWording = (name: keyof (typeof wordings)['ca']) => getString(wordings[getUserRoleEnum()][name])
