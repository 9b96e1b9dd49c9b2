/*
 * Builds the cards of the home screen as plain JSON, one function for each card. Every card
 * function takes a Reader, picks its texts through say and its wording by the trader's role, and
 * returns a map whose card_type tells the kinds of card apart. Small helpers make the parts that
 * recur, such as pictures, links and rupee amounts. Figures, rates, credit and news are read from
 * the world at each call; which cards are shown, and in what order, is left to the caller.
 */
import type { JsonMap } from '../../src/core/json-readers'
import { getFormattedAmount } from '../../src/core/money'
import { type Commodity, commodities, commodityWithId } from '../world/commodities'
import { creditOf, hasCreditLine } from '../world/credit-lines'
import { type Place, places, placeWithId } from '../world/places'
import { postsOf } from '../world/posts'
import { mandisWith, pricesOf } from '../world/prices'
import type { Trader, World } from '../world/world'
import { isOpen } from './open-orders'
import { referralReward } from './referrals'

/** For whom the cards are written. */
export interface Reader {
  world: World
  trader: Trader
  isFarmer: boolean
  isManagedClient: boolean
  /** Texts come in Hindi or, for every other language, in English. */
  say: (en: string, hi: string) => string
}

/**
 * One shape for all cards lets a caller keep them in a list, compare them by identity and call
 * them alike.
 */
type Card = (reader: Reader) => JsonMap

/**
 * The role 'ca' is the buying side. Whoever has another role is addressed as a supplier throughout
 * these cards.
 */
const isBuyer = ({ trader }: Reader) => trader.role === 'ca'

const pictureAt = (name: string) => `/pages/pictures/home/${name}.svg`

/** The keys of a picture, which begin with its name in the card. */
const picture = (name: string, width: number, height: number, key = 'image') => ({
  [key]: pictureAt(name),
  [`${key}_type`]: 'SVG',
  [`${key}_width`]: width,
  [`${key}_height`]: height,
})

/**
 * The route stands twice, once for the event and once for the navigation. An object as value is
 * turned into JSON text, a string goes out as it is, and without a value the key is left out
 * altogether.
 */
const leadTo = (route: string, value?: object | string) => ({
  event: 'app_home_card',
  event_value_map: { landing_page: route },
  route,
  ...(value && { value: typeof value === 'string' ? value : JSON.stringify(value) }),
})

const rupees = (amount: number) => `₹${getFormattedAmount(amount)}`

/** As traders say it: 4.7 lakh, or 17 lakh. What is left over is cut off. */
function roughly(amount: number, { say }: Reader) {
  // Below ten units one decimal is kept, from ten units on none. Both are cut and not rounded:
  // 479,000 becomes 4.7 and 1,790,000 becomes 17. The space before the unit's name is part of the
  // result.
  const inUnits = (unit: number) =>
    `₹${amount < 10 * unit ? Math.floor((amount / unit) * 10) / 10 : Math.floor(amount / unit)} `
  // The larger unit has to be tested first, since an amount of a crore also passes the test for a
  // lakh. 9,999,999 is still shown as 99 lakh, and anything below 100,000 is written out in full.
  if (amount >= 10_000_000) return inUnits(10_000_000) + say('Cr', 'करोड़')
  if (amount >= 100_000) return inUnits(100_000) + say('L', 'लाख')
  return rupees(amount)
}

/**
 * A figure may be a count or a finished text such as a rupee amount; String makes both the same
 * for the card.
 */
const figures = (...items: [figure: string | number, caption: string][]) => ({
  card_type: 7,
  content: { items: items.map(([title, sub_title]) => ({ title: String(title), title_color: '#198548', sub_title })) },
})

/** What is unsettled, before anything else. */
export const ownFigures: Card = (reader) => {
  const { world, trader, say } = reader
  // The first two figures rest on this one list, so the amount and the number of orders belong
  // together. A settled order counts in neither.
  const open = world.ordersOf(trader).filter((order) => isOpen(world, order))
  // The sum starts from 0, so a trader without open orders gets a zero and not an error.
  const due = open.reduce((sum, order) => sum + world.unsettledAmount(order), 0)
  return figures(
    [roughly(due, reader), isBuyer(reader) ? say('To pay', 'देना है') : say('To receive', 'लेना है')],
    [open.length, say('Orders not settled', 'बकाया ऑर्डर')],
    [world.partiesOf(trader).length, isBuyer(reader) ? say('Suppliers', 'सप्लायर') : say('Buyers', 'खरीदार')],
  )
}

/** For who has nothing of his own to count. */
export const marketFigures: Card = (reader) => {
  const { world, say } = reader
  // The offers are those of the other side: a buyer is shown how many want to sell, a supplier how
  // many want to buy.
  const offers = postsOf(world).filter(({ kind }) => kind === (isBuyer(reader) ? 'SUPPLY' : 'DEMAND'))
  // The counts of mandis and commodities are the lengths of the whole lists and the same for all
  // traders; only the third figure depends on the role.
  return figures(
    [places.length, say('Mandis', 'मंडियाँ')],
    [commodities.length, say('Commodities', 'जिंस')],
    [offers.length, isBuyer(reader) ? say('Offers today', 'आज के ऑफ़र') : say('Buyers today', 'आज के खरीदार')],
  )
}

const heading = (title: string) => ({ card_type: 1, content: { title } })

export const welcome: Card = ({ trader, say }) => heading(say(`Welcome, ${trader.name}`, `स्वागत है, ${trader.name}`))
export const forBusiness: Card = ({ say }) => heading(say('For your business', 'आपके व्यापार के लिए'))

/** The trader's own commodities first, then what most others deal in. */
const commoditiesFor = ({ trader }: Reader) =>
  [...new Set([...trader.commodityIds, 2, 1, 3, 19])].slice(0, 6).map((id) => commodityWithId(id)!)

/**
 * Prices come with the newest first, so the first entry is the one that counts. The assertion
 * needs at least one price for each mandi that deals in the commodity.
 */
const latestPrices = (commodity: Commodity) => mandisWith(commodity).map((place) => pricesOf(commodity, place, 2)[0]!)

/** A buyer looks for the lowest price, a supplier for the highest. */
export const rates: Card = (reader) => {
  const { say } = reader
  return {
    card_type: 8,
    title: say("Today's mandi rates", 'आज के मंडी भाव'),
    sub_title: isBuyer(reader)
      ? say('The lowest price for a quintal', 'एक क्विंटल का सबसे कम भाव')
      : say('The highest price for a quintal', 'एक क्विंटल का सबसे ज़्यादा भाव'),
    content: {
      items: commoditiesFor(reader).map((commodity) => {
        const prices = latestPrices(commodity)
        // The comparison runs over all mandis of the commodity, not just the trader's own. With
        // lowest prices of 1,800 and 1,650 a buyer sees 1,650. A commodity without any mandi would
        // give Infinity here, so each one listed needs at least one.
        const best = isBuyer(reader)
          ? Math.min(...prices.map(({ lowest }) => lowest))
          : Math.max(...prices.map(({ highest }) => highest))
        // The name goes into the title and also into the link, where the English name is sent
        // beside it as commodity_default_name.
        const name = say(commodity.en, commodity.hi)
        const image_url = `/pages/pictures/commodities/${commodity.picture}.svg`
        return {
          title: `${name}\n${rupees(best)}`,
          image: image_url,
          image_type: 'SVG',
          image_width: 72,
          image_height: 72,
          action: leadTo('mandi_commoditywise_rate', {
            source: 'home',
            commodity_id: commodity.id,
            commodity_name: name,
            commodity_default_name: commodity.en,
            image_url,
          }),
        }
      }),
      button: { btn_text: say('See all rates', 'सभी भाव देखें'), action: leadTo('mandi_mandiwise_rate') },
    },
  }
}

/**
 * Made once, as nothing in it depends on the reader. Both forms of the credit card share it, and
 * its picture has a key of its own so that the pictures added later do not overwrite it.
 */
const creditLook = { ...picture('credit-logo', 112, 24, 'zorvi_credit_image'), bg_image: pictureAt('credit-panel') }

export const credit: Card = ({ world, trader, say }) => {
  // A trader without a credit line is led to his KYC instead. This return must come before
  // creditOf, whose figures are meant for an existing line.
  if (!hasCreditLine(world, trader))
    return {
      card_type: 2,
      content: {
        deactivate_credit_card: {
          ...creditLook,
          ...picture('rupee-shield', 48, 48, 'rupee_shield_image'),
          title: say('Buy today, pay later', 'आज खरीदें, बाद में दें'),
          sub_title: say('Finish your KYC to ask for credit.', 'क्रेडिट के लिए अपना KYC पूरा करें।'),
          action: leadTo('kyc_details'),
        },
      },
    }
  // The share is a fraction despite its name: 25,000 used of 100,000 gives 0.25. The total must
  // therefore not be zero.
  const { total, used, left } = creditOf(world, trader.id)
  return {
    card_type: 2,
    content: {
      active_credit_card: {
        ...creditLook,
        total_credit_title: say('Your credit', 'आपका क्रेडिट'),
        total_credit_sub_title: rupees(total),
        used_percent: used / total,
        used_advance_credit_title: say('Used', 'इस्तेमाल हुआ'),
        used_advance_credit_sub_title: rupees(used),
        available_credit_title: say('Available', 'बाकी'),
        available_credit_sub_title: rupees(left),
        action: leadTo('credit_history'),
      },
      ...(used > 0 && {
        cash_back_text: {
          ...picture('coins', 40, 40, 'image1'),
          title: say('Money back on orders that you pay with credit', 'क्रेडिट से चुकाए ऑर्डर पर कैशबैक'),
        },
        button: { action: leadTo('credit_history') },
      }),
    },
  }
}

interface Promotion {
  image: string
  color: string
  title: string
  text: string
  label: string
  route: string
}

/**
 * Only the texts, the picture, the colour and the route differ between promotions; the look of the
 * button is fixed here. The image is a bare file name from the banners folder, without its ending.
 */
const promotion = ({ image, color, title, text, label, route }: Promotion) => ({
  view_type: 0,
  image: `/pages/pictures/banners/${image}.svg`,
  bg_card: color,
  title,
  sub_title: text,
  button: { btn_text: label, btn_text_color: '#FFFFFF', btn_bg_color: '#198548' },
  action: leadTo(route),
})

/**
 * The first item is a picture with a title, view_type 1, and is written out by hand because
 * promotion makes view_type 0. Its picture is chosen through say, so Hindi readers get a file of
 * their own.
 */
export const promotions: Card = (reader) => {
  const { say } = reader
  return {
    card_type: 4,
    content: {
      items: [
        {
          view_type: 1,
          image: pictureAt(say('market', 'market-hi')),
          title: say('The market is open', 'बाज़ार खुला है'),
          action: leadTo('ds_feed'),
        },
        promotion({
          image: 'paper',
          color: '#E4F2FB',
          title: say('Get paid without delay', 'पैसा बिना देरी'),
          text: say('Add the bank account to which others pay you.', 'वह बैंक खाता जोड़ें जिसमें दूसरे आपको पैसा दें।'),
          label: say('Add account', 'खाता जोड़ें'),
          route: 'bank_details_view',
        }),
      ],
    },
  }
}

interface Invitation {
  image: string
  title: string
  text: string
  label: string
  /**
   * Both colours go together: the second one also colours the label of the button.
   */
  route: string
  /** Of the upper and the lower band. */
  colors?: [string, string]
}

/**
 * Without colours both bands and the label get an empty text, so the fields are present in every
 * invitation. For the truck card the lower band and the label are both #A72467.
 */
const invitation = ({ image, title, text, label, route, colors: [top, bottom] = ['', ''] }: Invitation) => ({
  card_type: 6,
  content: {
    title,
    sub_title: text,
    card_top_color: top,
    card_bottom_color: bottom,
    ...picture(image, 104, 120),
    button: { btn_text: label, btn_text_color: bottom },
    action: leadTo(route),
  },
})

/** Without a counterparty there is nobody to trade with. */
export const firstParty: Card = (reader) => {
  const { say } = reader
  return invitation({
    image: 'partner',
    title: isBuyer(reader)
      ? say('Add your first supplier', 'अपना पहला सप्लायर जोड़ें')
      : say('Add your first buyer', 'अपना पहला खरीदार जोड़ें'),
    text: say('Then record orders and payments with him.', 'फिर उनके साथ ऑर्डर और भुगतान दर्ज करें।'),
    label: say('Add now', 'अभी जोड़ें'),
    route: 'counter_party',
  })
}

/** What a trader of his kind does most: a farmer sells his harvest, and customer care writes a managed client's bills. */
export const mainWork: Card = ({ isManagedClient, isFarmer, say }) => {
  // This test comes before the one for farmers, so a managed client who is also a farmer is
  // pointed to customer care and not to the sale of his harvest.
  if (isManagedClient)
    return invitation({
      image: 'care',
      title: say('We do the writing for you', 'लिखने का काम हमारा'),
      text: say('Tell customer care of your orders and payments.', 'अपने ऑर्डर और भुगतान ग्राहक सेवा को बताएँ।'),
      label: say('Call us', 'कॉल करें'),
      route: 'ezorvi_create',
      colors: ['#247BC7', '#114D96'],
    })
  // Who is neither a managed client nor a farmer falls through to the card for writing a bill.
  if (isFarmer)
    return invitation({
      image: 'harvest',
      title: say('Sell your harvest', 'अपनी फ़सल बेचें'),
      text: say('Tell buyers what you have, and for how much.', 'खरीदारों को बताएँ क्या है और कितने में।'),
      label: say('Post it now', 'अभी पोस्ट करें'),
      route: 'ds_requirement',
    })
  return invitation({
    image: 'bill',
    title: say('Write your bill here', 'अपना बिल यहीं बनाएँ'),
    text: say('Lots and expenses are added up for you.', 'लॉट और खर्चे अपने आप जुड़ते हैं।'),
    label: say('Create an e-Zorvi', 'ई-ज़ोर्वी बनाएँ'),
    route: 'ezorvi_create',
  })
}

export const truck: Card = ({ say }) =>
  invitation({
    image: 'truck',
    title: say('Need a truck?', 'ट्रक चाहिए?'),
    text: say('From your mandi to any other.', 'अपनी मंडी से किसी भी मंडी तक।'),
    label: say('Book now', 'अभी बुक करें'),
    route: 'logistics_booking',
    colors: ['#BD276D', '#A72467'],
  })

/**
 * The file name of the still picture goes through say like a text, which gives film-hi for Hindi.
 * The link is an object and so reaches the app as JSON text in value.
 */
export const film: Card = ({ say }) => ({
  card_type: 3,
  title: say('Film: how to find a good trader', 'फ़िल्म: अच्छा व्यापारी कैसे ढूँढें'),
  content: {
    ...picture(say('film', 'film-hi'), 448, 200),
    action: leadTo('media', { link: '/pages/pictures/videos/calling.webm', event_name: 'app_home_film' }),
  },
})

/**
 * Picks the mandi whose price concerns the trader most: his own place if the commodity is sold
 * there, else the first one in his state, else the first of all. Places and states are compared by
 * identity, so the lists must share the same objects. An unknown own place ends at the first
 * mandi, which has to exist.
 */
const mandiFor = (commodity: Commodity, own: Place | undefined) => {
  const mandis = mandisWith(commodity)
  return mandis.find((place) => place === own) ?? mandis.find(({ state }) => state === own?.state) ?? mandis[0]!
}

/** How prices have moved where the trader sells or buys. */
export const news: Card = (reader) => {
  const { trader, say } = reader
  const own = placeWithId(trader.placeId)
  // The trader's commodities lead, and the set drops repeats: own ids 7 and 3 give 7, 3, 2, 1, 19,
  // of which the news takes 7, 3 and 2.
  const lines = commoditiesFor(reader)
    .slice(0, 3)
    .map((commodity) => {
      const place = mandiFor(commodity, own)
      // The first two prices are compared, so at least two must come back for the assertions below
      // to hold.
      const [now, before] = pricesOf(commodity, place, 3)
      const change = now!.modal - before!.modal
      // The sign carries the direction and the amount is shown without a minus: from 1,900 to
      // 1,850 reads ▼ ₹50 in red. An unchanged price counts as a rise of zero, with ▲ in green.
      const sign = change < 0 ? '▼' : '▲'
      return `<li><b>${say(commodity.en, commodity.hi)}</b>, ${say(place.city.en, place.city.hi)}: ${rupees(now!.modal)} <span style="color: ${change < 0 ? '#a1131a' : '#14713d'}">${sign} ${rupees(Math.abs(change))}</span></li>`
    })
  // The lines are joined without a separator, since join would otherwise put commas between the
  // list items. The texts are placed in the HTML as they are, so names must be valid markup.
  return {
    card_type: 14,
    bg_color: '#F1F4F7',
    content: {
      html_content: `<div style="padding: 8px 16px"><h3>${say('How prices have moved', 'भाव कैसे बदले')}</h3><ul>${lines.join('')}</ul><p><a href="/?screenName=mandi_mandiwise_rate">${say('Look at your mandi', 'अपनी मंडी देखें')}</a></p></div>`,
    },
  }
}

/**
 * The amount comes from referralReward, the constant that the home document also sends as
 * referral_amount, so text and number agree. The button carries an event without a route, unlike
 * the link to the rewards below it.
 */
export const referral: Card = ({ say }) => ({
  card_type: 10,
  bg_color: '#FAE5EF',
  content: {
    title: say('Refer and earn', 'रेफर करें और कमाएँ'),
    sub_title: say(
      `Earn ₹${referralReward} for every trader whom you bring`,
      `हर नए व्यापारी पर ₹${referralReward} कमाएँ`,
    ),
    ...picture('gift', 104, 96),
    share_message: say(
      'I record my orders and payments with Zorvi and see the rates of every mandi. Join me:',
      'मैं Zorvi पर अपने ऑर्डर और भुगतान दर्ज करता हूँ और हर मंडी के भाव देखता हूँ। आप भी जुड़ें:',
    ),
    button: { btn_text: say('Invite now', 'अभी बुलाएँ'), action: { event: 'app_home_refer' } },
    other: { text: say('See your rewards', 'अपने इनाम देखें'), action: leadTo('referral_details') },
  },
})

/**
 * The role changes just the title; the message to be shared is written so that it suits buyers and
 * suppliers alike.
 */
export const invitePartners: Card = (reader) => {
  const { say } = reader
  return {
    card_type: 11,
    content: {
      title: isBuyer(reader)
        ? say('Your suppliers here too', 'आपके सप्लायर भी यहाँ')
        : say('Your buyers here too', 'आपके खरीदार भी यहाँ'),
      sub_title: say('Then both of you see the same account.', 'फिर दोनों को एक ही हिसाब दिखेगा।'),
      ...picture('traders', 116, 104),
      share_image: '/pages/pictures/home/invitation.jpg',
      share_message: say(
        'Let us keep our orders and payments on Zorvi, where both of us see them.',
        'चलिए अपने ऑर्डर और भुगतान Zorvi पर रखें, जहाँ दोनों उन्हें देख सकें।',
      ),
      button: { btn_text: say('Tell them', 'उन्हें बताएँ'), action: { event: 'app_home_invite' } },
    },
  }
}

/**
 * A tuple keeps the entries short, but six strings in a row look the same to the type checker:
 * swapping two of them, say place and role, goes unnoticed.
 */
type Voice = [name: string, place: string, role: string, rating: string, face: string, review: string]

export const voices: Card = ({ say }) => {
  // The list is made inside the function because its texts depend on the language of the reader.
  // The rating is text as well, and the face is the name of a picture.
  const said: Voice[] = [
    [
      say('Mahesh Jadhav', 'महेश जाधव'),
      say('Lasalgaon', 'लासलगाँव'),
      say('Supplier', 'सप्लायर'),
      '4.9',
      'face-supplier',
      say(
        'The buyer sees the same slip as I do. We no longer argue about the weight.',
        'खरीदार वही पर्ची देखता है जो मैं देखता हूँ। अब वज़न पर बहस नहीं होती।',
      ),
    ],
    [
      say('Abdul Rahman', 'अब्दुल रहमान'),
      say('Azadpur', 'आज़ादपुर'),
      say('Commission agent', 'कमीशन एजेंट'),
      '4.8',
      'face-buyer',
      say('In the evening I know what I owe, without opening a book.', 'शाम को पता होता है कितना देना है, बही खोले बिना।'),
    ],
    [
      say('Sunita More', 'सुनीता मोरे'),
      say('Pimpalgaon', 'पिंपलगाँव'),
      say('Farmer', 'किसान'),
      '4.7',
      'face-farmer',
      say('I look at the rates first, and then load the tractor.', 'पहले भाव देखती हूँ, फिर ट्रैक्टर भरती हूँ।'),
    ],
  ]
  // Five pictures lie side by side in each item. They need different keys, for a second one under
  // 'image' would replace the face.
  return {
    card_type: 9,
    title: say('What traders say', 'व्यापारी क्या कहते हैं'),
    content: {
      scroll_event: { event: 'app_home_testimonials', event_value_map: { screen: 'home' } },
      items: said.map(([name, location, role, rating, face, review]) => ({
        name,
        location,
        role,
        rating,
        review,
        ...picture(face, 64, 64),
        ...picture('quote', 32, 24, 'quote_image'),
        ...picture('star', 12, 12, 'star_image'),
        ...picture('pin', 12, 14, 'location_image'),
        ...picture('trade', 16, 16, 'role_image'),
      })),
    },
  }
}

export const whatsApp: Card = ({ say }) => ({
  card_type: 5,
  content: {
    title: say('Updates on WhatsApp', 'WhatsApp पर अपडेट'),
    sub_title: say('We write when an order or a payment comes.', 'ऑर्डर या भुगतान आने पर हम लिखेंगे।'),
    ...picture('chat', 56, 64),
  },
})

/**
 * Both update cards send this same event, so they lead to the same action. It has no route, as no
 * screen is opened by it.
 */
const update = { event: 'app_home_update' }

/** These two are seen only while a newer version lies on the phone. */
export const updateWaits: Card = ({ say }) => ({
  card_type: 12,
  bg_color: '#E4F2FB',
  content: {
    title: say('The new version is here', 'नया वर्ज़न आ गया है'),
    sub_title: say('It takes a few seconds.', 'कुछ ही सेकंड लगेंगे।'),
    ...picture('update', 88, 88),
    button: { btn_text: say('Update now', 'अभी अपडेट करें'), action: update },
  },
})

/**
 * The action stands on the content itself and not on a button, which fits the text that asks for a
 * tap.
 */
export const updatePicture: Card = ({ say }) => ({
  card_type: 13,
  bg_color: '#E4F2FB',
  content: {
    html_content: `<div style="padding: 16px; text-align: center"><img src="${pictureAt('update')}" alt="${say('Update the app', 'ऐप अपडेट करें')}" width="88" height="88"><p><b>${say('Tap the phone to update', 'अपडेट के लिए फ़ोन पर टैप करें')}</b></p></div>`,
    action: update,
  },
})
