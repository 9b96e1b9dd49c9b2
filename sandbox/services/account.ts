/*
 * Signs traders in by one-time code or caller identity, and lets them register, change their
 * number and name their device's push token. Sign-in by code takes two requests: one sends the
 * code, the next uses it and answers with the user document and a token. Changing a number takes
 * the same two steps, but for a trader already signed in. The trader found or added in the world
 * is the state that these steps share.
 */
import { getMapCheckedString } from '../../src/core/json-readers'
import { callerOf } from '../caller-identity'
import { devicesSignedIn } from '../push'
import { type Ask, done, refused, refuseForeignId, type SandboxService } from '../service'
import { kept, type Trader } from '../world/world'
import { isMobile, sendCode, useCode } from './one-time-codes'
import { takeDetails } from './profile'
import { filledSteps, userDocument } from './trader-documents'

const wrongNumber = 'Please check the mobile number'
const wrongCode = 'Wrong OTP entered'

const mobileIn = ({ body }: Ask<unknown>) => getMapCheckedString(body, 'mobile_number')

function askForCode(ask: Ask<unknown>) {
  const mobile = mobileIn(ask)
  if (!isMobile(mobile)) return refused(wrongNumber)
  sendCode(ask, mobile)
  return done({}, 'OTP sent')
}

/** The first sign-in with a number opens its account. */
function signIn({ world, device }: Ask<unknown>, mobile: string) {
  const trader = world.traderWithMobile(mobile) ?? world.addTrader(mobile)
  // A later sign-in on the same phone takes the place of this entry.
  devicesSignedIn(world).set(device, trader.id)
  return done(userDocument(trader, world.signIn(trader)))
}

function isTaken({ world }: Ask, mobile: string) {
  return world.traderWithMobile(mobile) !== undefined
}

function askToChangeNumber(ask: Ask) {
  const mobile = mobileIn(ask)
  if (!isMobile(mobile)) return refused(wrongNumber)
  if (isTaken(ask, mobile)) return refused('This number is already registered')
  // Unlike at sign-in, the trader is passed along; changeNumber passes him too, and the two calls
  // must go on agreeing.
  sendCode(ask, mobile, ask.trader)
  return done({}, 'OTP sent')
}

function changeNumber(ask: Ask) {
  const mobile = mobileIn(ask)
  // The number may have been taken since the code was sent, so this is asked again, and first: a
  // code isn't used up for a number that can't be had.
  if (isTaken(ask, mobile) || !useCode(ask, mobile, ask.trader)) return refused(wrongCode)
  ask.trader.mobile = mobile
  return done(userDocument(ask.trader))
}

function fillInForm(ask: Ask) {
  refuseForeignId(ask)
  const complaint = takeDetails(ask.trader, ask.body)
  if (complaint) return refused(complaint)
  const steps = filledSteps(ask.trader)
  const needed = ['role', 'first_name', 'business_name', 'business_items', 'district']
  // Once registered, he stays so, whatever a later form holds. With a role, both names and items
  // but no district, he isn't registered yet.
  ask.trader.isRegistered ||= needed.every((step) => steps.includes(step))
  // It doesn't repeat whether he is a farmer: he has just said so.
  const { is_farmer: _, ...answer } = userDocument(ask.trader)
  return done(answer)
}

interface Device {
  trader: Trader
  pushToken: string
}

const devices = kept(() => new Map<string, Device>())

function registerDevice(ask: Ask) {
  // This request calls the id userId, so the usual key wouldn't find it.
  refuseForeignId(ask, 'userId')
  const pushToken = getMapCheckedString(ask.body, 'fcm_id')
  devices(ask.world).set(ask.params.device!, { trader: ask.trader, pushToken })
  return done({ fcm_id: pushToken })
}

export const account: SandboxService = {
  open: {
    'POST APP /account/create_otp': askForCode,
    'POST APP /account/resend_otp': askForCode,
    'POST APP /account/verify_otp': (ask) =>
      useCode(ask, mobileIn(ask)) ? signIn(ask, mobileIn(ask)) : refused(wrongCode),
    'POST APP /v2/account/truecaller/verify/user': (ask) => {
      const mobile = callerOf(ask.body)
      return mobile ? signIn(ask, mobile) : refused('This caller is not known')
    },
  },
  signedIn: {
    'PUT APP /account/user/form': fillInForm,
    'GET APP /account/contact/exists/:mobile': (ask) => {
      const mobile = ask.params.mobile!
      if (!isMobile(mobile)) return refused(wrongNumber)
      return isTaken(ask, mobile) ? refused('This number is already registered') : done()
    },
    'POST APP /account/update/contact/initiate': askToChangeNumber,
    'POST APP /account/update/contact/verify': changeNumber,
    'PUT APP /account/update/device/fcm/:device': registerDevice,
  },
}
