/*
 * Puts the messages of an answer into Hindi for a trader who has asked for that language. The
 * English sentence itself is the key of the table, so a message that is reworded where it is
 * written must be reworded here too, letter for letter. The translation covers the top level of an
 * answer and the map under its result; a text without an entry goes out in English.
 */
import { isJsonMap, type JsonMap } from '../../src/core/json-readers'
import type { Language } from '../service'

/** What an answer can say to a trader, by its English words. */
const hindiMessages: Readonly<Record<string, string>> = {
  'Please check the mobile number': 'कृपया मोबाइल नंबर जाँचें',
  'Wrong OTP entered': 'गलत OTP डाला गया',
  'This number is already registered': 'यह नंबर पहले से रजिस्टर है',
  'OTP sent': 'OTP भेजा गया',
  'Profile saved': 'प्रोफ़ाइल सेव हो गई',

  'Nobody is registered with this number': 'इस नंबर से कोई रजिस्टर नहीं है',
  'This trader can not be added': 'इस व्यापारी को नहीं जोड़ा जा सकता',
  'This trader is among your counterparties already': 'यह व्यापारी आपके साथ पहले से जुड़ा है',
  'Number saved': 'नंबर सेव हो गया',
  'You have reminded this buyer today': 'आप आज इस खरीदार को याद दिला चुके हैं',
  'You will be called in a moment': 'आपको अभी कॉल आएगा',

  'Please check the account number': 'कृपया खाता नंबर जाँचें',
  'Please check the IFSC code': 'कृपया IFSC कोड जाँचें',
  'No branch has this IFSC code': 'इस IFSC कोड की कोई शाखा नहीं है',
  'This account has been added already': 'यह खाता पहले से जुड़ा है',
  'This account is not there any more': 'यह खाता अब नहीं है',

  'This order has been rejected': 'यह ऑर्डर रिजेक्ट हो चुका है',
  'This order has been cancelled': 'यह ऑर्डर रद्द हो चुका है',
  'This order has been paid for': 'इस ऑर्डर का पेमेंट हो चुका है',
  'Nothing is due for this order': 'इस ऑर्डर का कुछ बकाया नहीं है',
  'Nothing is due for this order any more': 'इस ऑर्डर का अब कुछ बकाया नहीं है',
  'Please check the amount': 'कृपया रकम जाँचें',
  'Please check the payment': 'कृपया पेमेंट की डिटेल जाँचें',
  'This payment is not there any more': 'यह पेमेंट अब नहीं है',
  'There is no such payment': 'ऐसा कोई पेमेंट नहीं है',
  'The payment could not be confirmed': 'पेमेंट की पुष्टि नहीं हो सकी',
  'Your Zorvi Credit is not enough': 'आपका ज़ोर्वी क्रेडिट काफ़ी नहीं है',

  'This post is not there any more': 'यह पोस्ट अब नहीं है',
  'Your post is published': 'आपकी पोस्ट छप गई है',
  'This referral code is not valid': 'यह रेफरल कोड सही नहीं है',
  'You have already used a referral code': 'आप पहले ही रेफरल कोड इस्तेमाल कर चुके हैं',
}

/**
 * A text is looked up under these names only. Data under another name stays as it is, even if it
 * reads like a message.
 */
const messageKeys = ['ui_message', 'developer_message', 'message']

/** The same answer, speaking to the trader in the language that he has asked for. */
export function answerIn(language: Language, answer: JsonMap): JsonMap {
  // Other languages get the very same object back, while Hindi gets a new one and leaves the given
  // answer unchanged.
  if (language !== 'hi') return answer
  const say = ([key, value]: [string, unknown]) => {
    // With { result: { message: 'OTP sent' } } the inner map takes the same way as the outer one,
    // and its message becomes 'OTP भेजा गया'.
    if (key === 'result' && isJsonMap(value)) return [key, answerIn(language, value)]
    // Another key gives false and an unknown text gives undefined; in both cases the value itself
    // is passed on, so numbers and null survive the lookup.
    return [key, (messageKeys.includes(key) && hindiMessages[String(value)]) || value]
  }
  return Object.fromEntries(Object.entries(answer).map(say))
}
