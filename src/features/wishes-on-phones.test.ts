/*
 * Checks that a wish sent before an update is still recognised as the same one afterwards. The
 * phone keeps wishes in localStorage under openWishes, by user, by book and by the text of what is
 * wanted. Each case lays such an entry by hand, has the app's own code send the same wish to a
 * backend that fails, and expects the entry to be renewed under its old key. A text that differed
 * by one character would not find the old entry, and the repeated request would go without its
 * key.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { finish } from '../../sandbox/bad-connection'
import { readEZorviDynamicDataModel } from '../backend/e-bill/e-zorvi-dynamic-data-model'
import { readPostDetail } from '../backend/market/ds-list-item-model'
import { readOrder } from '../backend/orders/order'
import { withdrawOrder } from '../backend/orders/order-withdrawal'
import { readBankDetails } from '../backend/records/bank-details'
import { readCommodityPickerModel } from '../backend/records/commodity-picker-model'
import { readDSMasterDataModel } from '../backend/records/ds-master-data-model'
import { readLocationModel } from '../backend/records/location-model'
import { readUserAgentModel } from '../backend/records/user-agent-model'
import { readUserProfileData } from '../backend/records/user-profile-data'
import { UserProfileSingleton } from '../backend/records/user-profile-singleton'
import { takeOverTruckConfig } from '../backend/trucks/truck-config'
import { readTruckVariant } from '../backend/trucks/truck-variant'
import { AppPreferences } from '../core/app-preferences'
import { rememberKeyed } from '../core/once/keyed-services'
import { PartySubmit } from './add-party/party-submit'
import { AddAccountController } from './bank-accounts/add-account-controller'
import { CreateOrderController } from './create-order/create-order-controller'
import { ConfirmController } from './e-bill/confirm-controller'
import { EZorviDraft } from './e-bill/e-zorvi-draft'
import { LiveController } from './make-payment/live-controller'
import { NewPayment } from './make-payment/new-payment'
import { RecordController } from './make-payment/record-controller'
import { PostForm } from './posting/post-form'
import { PostOrderController } from './posting/post-order-controller'
import { RedeemController } from './rewards/redeem-controller'
import { NewTruckController } from './trucks/new-truck-controller'
import { NewOrderPaymentController } from './unpaid-orders/new-order-payment-controller'

/** An order without payments, and an empty history. */
const nothingThere = '{"response_code": 80, "data": {"order_id": "ZO7"}, "result": {"success": 1, "data": []}}'

/** Whatever is sent stays in doubt. */
beforeEach(() => {
  localStorage.clear()
  // Just timeouts and the date are faked; promises run as usual. The time names no zone, so it is
  // 5 March wherever the test runs, and it stands still until the timers are advanced.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], now: new Date('2024-03-05T09:00:00') })
  // Reads get an answer and anything else a 500. Each call needs a new Response, since a body can
  // be read only once.
  vi.stubGlobal('fetch', async (_: string, { method }: RequestInit) =>
    method === 'GET' ? new Response(nothingThere) : new Response('', { status: 500 }),
  )
  Object.assign(AppPreferences, { apiToken: 'token', userId: '1', userRole: 'ca' })
  rememberKeyed('APP')
  rememberKeyed('GRAPHQL')
  rememberKeyed('DS_FEED')
  UserProfileSingleton.userData.value = readUserProfileData({ user_id: '1', district: { district_id: '11' } })
  return () => vi.useRealTimers()
})

const party = readUserAgentModel({ user_id: '2', first_name: 'Ravi' })
const onion = readCommodityPickerModel({ id: 5, commodity_name: { default_lang: 'Onion' } })!
const place = readLocationModel({ district_id: '102' })
const account = readBankDetails({ id: '7', bank_account_number: '30114250120', bank_ifsc_code: 'SBIN0001274' })
/**
 * The payments below set no amount: their 900 comes from this order, whose total and balance are
 * both 900.
 */
const order = { ...readOrder({ order_id: 'ZO7', total_amount: '900' }), balanceAmount: '900', la: party }
const post = { u_id: 'p1', min_price: 2000, rate_range_id: '2', commodity_id: '5', creator: { user_id: '2' } }

/**
 * The texts are written out because the stored key is the string itself: the order of the fields,
 * a number in place of a string and a field left out all count. When a change breaks a case,
 * phones that hold the old text are affected too, so adapting the text here would only hide that.
 */
const wishes: Record<string, readonly [book: string, text: string, send: () => Promise<unknown>]> = {
  order: [
    'order',
    `{"caId":"1","laId":"2","commodityId":"5","creatorRole":"ca","date":"2024-03-05","totalAmount":"1250"}`,
    () => {
      const controller = new CreateOrderController({ source: 'home', userAgentModel: party })
      controller.chooseCommodity(onion)
      // The comma is dropped: 1,250 becomes 1250 in the text.
      controller.totalAmount.value = '1,250'
      controller.date.value = '2024-03-05'
      return controller.createOrder()
    },
  ],
  'order of a bill': [
    'order',
    `{"caId":"1","laId":"2","commodityId":"5","creatorRole":"ca","date":"2024-03-05","totalAmount":"123"}`,
    () => {
      const kilogram = { id: 3, value: 'Kg' }
      const config = readEZorviDynamicDataModel({ quantity_units: [kilogram] })
      const draft = new EZorviDraft('bilti', { config, creator: readUserProfileData({ user_id: '1' })! })
      Object.assign(draft.party, { value: party })
      Object.assign(draft.commodity, { value: onion })
      draft.date.value = '2024-03-05'
      // One packet of 15 kg at 8.2 a kg makes 123. In floating point 15 * 8.2 gives
      // 122.99999999999999, so the text also holds the rounding fast.
      draft.addLot({ lotName: '', packets: 1, weight: 15, weightUnit: kilogram, rate: 8.2, priceUnit: kilogram })
      return new ConfirmController(draft).createOrder()
    },
  ],
  'order to pay for': [
    'order',
    `{"caId":"1","laId":"2","commodityId":"5","creatorRole":"ca","date":"2024-03-05","totalAmount":"1250","isPaidAtOnce":true}`,
    () => {
      const controller = new NewOrderPaymentController({ favourites: [{ id: 5, name: 'Onion', url: '' }] })
      controller.chooseCounterparty(party)
      controller.amounts.total.value = '1,250'
      // All of the total is paid now, which the text tells by isPaidAtOnce and not by a second
      // amount.
      controller.amounts.amountNow.value = '1,250'
      controller.date.value = '2024-03-05'
      return controller.createOrder()
    },
  ],
  'order on a post': [
    'order',
    `{"caId":"1","laId":"","commodityId":"5","creatorRole":"ca","date":"2024-03-05","totalAmount":"5000","postId":"p1","quantity":"2.5","quantityUnit":"2","rate":"2000","rateUnit":"2"}`,
    () => {
      const controller = new PostOrderController({ post: readPostDetail(post) })
      // The trailing zero is dropped: 2.50 becomes 2.5, and 2.5 times the rate of 2000 is the
      // total of 5000.
      controller.weight.value = '2.50'
      return controller.createOrder()
    },
  ],
  post: [
    'post',
    `{"kind":"DEMAND","day":"2024-03-05","commodity_name":"Onion","commodity_id":"5","contact_name":"","contact_email":"","commodity_quantity_id":"","commodity_quantity_value":"","contact_organisation":"","contact_phonenumber":"","district_id":"102","min_price":"1800","max_price":"","variety":"","rate_range_id":""}`,
    () => {
      // The form is given no date; the day in the text is that of the faked clock.
      const form = new PostForm(readDSMasterDataModel({}))
      form.chooseCommodity({ id: '5', name: 'Onion' })
      Object.assign(form.texts.minPrice, { value: '1800' })
      form.place.value = place
      return form.publish()
    },
  ],
  'recorded payment': [
    'recorded_payment',
    `{"orderId":"ZO7","partyId":"2","amount":900,"mode":"bank","date":"2024-03-05"}`,
    () => {
      const controller = new RecordController(new NewPayment({ source: 'Home', order }))
      controller.date.value = '2024-03-05'
      return controller.record()
    },
  ],
  'credit payment': [
    'credit_payment',
    `{"orderId":"ZO7","partyId":"2","amount":900,"bankAccountId":"7"}`,
    () => {
      const controller = new LiveController(new NewPayment({ source: 'Home', order }))
      controller.account.value = account
      controller.way.value = 'credit'
      controller.creditCheck.value = undefined
      // These callbacks take the place of the screen: the work isn't delayed, and unlocking
      // succeeds. The account enters the text by its id alone, whereas a redemption names its
      // number and code as well.
      return controller.pay({
        wait: (work) => work,
        unlock: async () => true,
        askForAnother: async () => true,
        payAtGateway: async () => undefined,
      })
    },
  ],
  truck: [
    'truck_booking',
    `{"userId":"1","variantId":3,"weight":9,"commodityId":5,"sourceId":"102","targetId":"102","dispatchDate":"2024-03-05"}`,
    () => {
      const controller = new NewTruckController(takeOverTruckConfig({ getLogisticConfig: {} }))
      controller.variant.value = readTruckVariant({ id: 3, weight: 9 })
      controller.commodity.value = onion
      // The same place serves as both ends, so both ids are 102. The dispatch date isn't set here
      // and falls on the clock's day.
      controller.places.source.value = place
      controller.places.destination.value = place
      return controller.book()
    },
  ],
  account: [
    'bankAccount',
    `{"ownerId":"2","accountNumber":"30114250120","ifscCode":"SBIN0001274"}`,
    () => {
      const controller = new AddAccountController('2')
      controller.fields.accountNumber.value = '30114250120'
      controller.ifscCode.value = 'SBIN0001274'
      return controller.add()
    },
  ],
  redemption: [
    'redemption',
    `{"amount":100,"bankId":"7","accountNumber":"30114250120","ifscCode":"SBIN0001274"}`,
    () => new RedeemController(100, account).redeem(),
  ],
  party: [
    'party',
    `{"mobileNumber":"9876543210","userId":"2"}`,
    () => new PartySubmit(async () => ({ status: 'unanswered' })).run({ mobileNumber: '9876543210', userId: '2' }),
  ],
  withdrawal: ['order_withdrawal', `{"orderId":"ZO7","status":"cancelled"}`, () => withdrawOrder(order)],
}

test.each(Object.entries(wishes).map(([what, wish]) => [what, ...wish] as const))(
  'an update still means the same %s that the phone has in doubt',
  async (_, book, text, send) => {
    // The app would not make up this key by itself, so finding it afterwards proves that the entry
    // was taken over.
    const held = { key: 'as sent before', sentAt: Date.now(), known: [], isInDoubt: true }
    localStorage.setItem('openWishes', JSON.stringify({ 1: { [book]: { [text]: held } } }))
    await finish(send())
    const { 1: left } = JSON.parse(localStorage.getItem('openWishes')!)
    // A second text in the same book would fail here. The time and the doubt may change, the key
    // and the known list may not.
    expect(left[book]).toEqual({ [text]: { ...held, sentAt: expect.any(Number), isInDoubt: expect.any(Boolean) } })
    // The clock moves only with the timers, so a later time shows that the entry was written anew
    // and not merely left lying.
    expect(left[book][text].sentAt).toBeGreaterThan(held.sentAt)
  },
)
