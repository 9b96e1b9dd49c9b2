/*
 * Answers the app's two requests for configuration: a short one open to everybody and a full one
 * for a signed-in trader. The full one is built afresh each time from constants, the language of
 * the query and the trader's own state, such as his role and credit line. It then passes through
 * withChanges, where the changes set for this trader are laid over the defaults.
 */
import { callerIdentity } from '../caller-identity'
import { type Ask, done, type Language, languageOf, type SandboxService } from '../service'
import { encipheredGatewayKey, helpNumber } from '../settings'
import { hasCreditLine } from '../world/credit-lines'
import { unitNames } from '../world/units'
import { ratingActionsOf } from './feedback'
import { withChanges } from './trader-documents'

const supportChat = `https://wa.me/${helpNumber}`
/** Who can also choose his credit is told when that brings money back. */
const paymentTerms: Record<Language, string> = {
  en: '<p>The money reaches the supplier’s bank within <b>two working days</b>. Cash-back comes with an online payment; for what you pay by credit, it comes when you pay the credit back. <a href="/pages/terms/">Terms</a></p>',
  hi: '<p>पैसा <b>दो कामकाजी दिन</b> में सप्लायर के बैंक में पहुँचता है। कैशबैक ऑनलाइन पेमेंट पर मिलता है; क्रेडिट से पेमेंट पर वह क्रेडिट चुकाने पर मिलता है। <a href="/pages/terms/?lang=hi">शर्तें</a></p>',
}
/**
 * The plain menu entries share this one object, so changing it in place would alter them all. The
 * cash-back entry spreads it into a new object before setting its own is_visible.
 */
const menuEntry = { is_visible: true, is_new: false }
/** They stand in the corners behind the cards of the home tab. */
const leaves = (side: 'left' | 'right') => `/pages/pictures/home/leaves-${side}.svg`

/**
 * Typed by Language, so a language added there without its tags here fails to compile.
 */
const feedbackTags: Record<Language, readonly string[]> = {
  en: ['Easy to use', 'Mandi rates', 'Orders', 'Payments', 'Customer care'],
  hi: ['चलाने में आसान', 'मंडी भाव', 'ऑर्डर', 'पेमेंट', 'कस्टमर केयर'],
}

/**
 * What stands here are defaults: after a change of pdf_size_limit to 9 the trader reads 9 instead
 * of 2, while max_images_instance stays 8. The language passed in is already narrowed to en or hi,
 * with en for whatever isn't hi; the unit names are chosen by the query's own lang instead. Unit
 * ids are turned into numbers for this document.
 */
const configurationDocument = ({ world, trader, query }: Ask, language: Language) =>
  withChanges(trader, 'configuration', {
    help_contact: helpNumber,
    whatsapp_link: supportChat,
    android_version: 0,
    force_android_version: 0,
    update_type: 0,
    disable_in_app_update: true,
    rating_threshold: 4,
    feedback_tags: feedbackTags[language],
    rating_actions: ratingActionsOf(world, trader),
    in_app_review_flag: false,
    allowed_call_recording: false,
    enable_empty_state_feature: false,
    quantity_units: unitNames(query.lang).map(({ id, value }) => ({ id: Number(id), value })),
    show_mobile_on_payment: true,
    show_mobile_on_order: true,
    referral_terms_webview_url: '/pages/terms/',
    max_images_instance: 8,
    max_transaction_amount: 10_000_000,
    min_transaction_amount: 1,
    pdf_size_limit: 2,
    pdf_flag: true,
    image_compression: 50,
    bank_account_name_limit: 40,
    is_haptic_vibration_needed: true,
    is_haptic_audio_needed: true,
    haptic_vibration_duration: 800,
    help_tool_tip_time: 5,
    app_snake_bar_time: 3,
    is_toast_show_as_snack_bar: false,
    refer_and_earn_setting: menuEntry,
    call_us_setting: menuEntry,
    faqs_setting: menuEntry,
    chat_with_us_setting: menuEntry,
    video_tutorials_setting: menuEntry,
    // Only buyers get some of their payments back.
    cashback_earning_setting: { ...menuEntry, is_visible: trader.role === 'ca' },
    notification_setting: menuEntry,
    security_setting: menuEntry,
    app_gateway_api_key: encipheredGatewayKey,
    is_logistics_counter_party_addition_enabled: true,
    dashboard_background_tl_url: leaves('left'),
    dashboard_background_tr_url: leaves('right'),
    dashboard_background_bl_url: leaves('left'),
    dashboard_background_br_url: leaves('right'),
    app_shortcuts: ['mandi_rates', 'market', 'add_order', 'add_payment'],
    payment_terms: hasCreditLine(world, trader) ? paymentTerms[language] : '',
    is_ds_feed_voice_search: true,
    is_counter_party_voice_search: true,
    is_party_picker_voice_search: true,
    is_phone_book_voice_search: true,
    is_commodity_picker_voice_search: true,
    is_mandi_list_voice_search: true,
    is_on_board_voice_search: true,
  })

/**
 * The open route may be asked without a token, so it reads only the world and constants and has no
 * trader to rely on. Whatever depends on a trader belongs in the signed-in one.
 */
export const configuration: SandboxService = {
  open: {
    'GET APP /account/global/app/config': ({ world }) =>
      done({
        whatsapp_link: supportChat,
        help_contact: helpNumber,
        zorvi_credit_helpline: helpNumber,
        enable_truecaller: callerIdentity(world).mobile !== '',
        is_moengage_enable: true,
        is_on_board_voice_search: true,
      }),
  },
  signedIn: {
    'GET APP /account/app/config': (ask) => done(configurationDocument(ask, languageOf(ask))),
  },
}
