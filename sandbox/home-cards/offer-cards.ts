import { type Card, isBuyer, leadTo, picture, pictureAt } from './card-parts'

const heading = (title: string) => ({ card_type: 1, content: { title } })

export const welcome: Card = ({ trader, say }) => heading(say(`Welcome, ${trader.name}`, `स्वागत है, ${trader.name}`))
export const forBusiness: Card = ({ say }) => heading(say('For your business', 'आपके व्यापार के लिए'))

interface Promotion {
  image: string
  color: string
  title: string
  text: string
  label: string
  route: string
}

const promotion = ({ image, color, title, text, label, route }: Promotion) => ({
  view_type: 0,
  image: `/pages/pictures/banners/${image}.svg`,
  bg_card: color,
  title,
  sub_title: text,
  button: { btn_text: label, btn_text_color: '#FFFFFF', btn_bg_color: '#198548' },
  action: leadTo(route),
})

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
          text: say('See to which bank account others pay you.', 'देखें कि दूसरे किस बैंक खाते में आपको पैसा देते हैं।'),
          label: say('Bank accounts', 'बैंक खाते'),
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
  route: string
  /** Of the upper and the lower band. */
  colors?: readonly [string, string]
}

const greens = ['#198548', '#126A39'] as const

const invitation = ({ image, title, text, label, route, colors: [top, bottom] = greens }: Invitation) => ({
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
    text: say('Then record orders and payments with him.', 'फिर उनके साथ ऑर्डर और पेमेंट दर्ज करें।'),
    label: say('Add now', 'अभी जोड़ें'),
    route: 'counter_party',
  })
}

/** What a trader of his kind does most: a farmer sells his harvest, and customer care writes a managed client's bills. */
export const mainWork: Card = ({ isManagedClient, isFarmer, say }) => {
  if (isManagedClient)
    return invitation({
      image: 'care',
      title: say('We do the writing for you', 'लिखने का काम हमारा'),
      text: say('Tell customer care of your orders and payments.', 'अपने ऑर्डर और पेमेंट कस्टमर केयर को बताएँ।'),
      label: say('Call us', 'कॉल करें'),
      route: 'ezorvi_create',
      colors: ['#1D6BB0', '#114D96'],
    })
  if (isFarmer)
    return invitation({
      image: 'harvest',
      title: say('Sell your harvest', 'अपनी फसल बेचें'),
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

export const film: Card = ({ say }) => ({
  card_type: 3,
  title: say('Film: how to find a good trader', 'फ़िल्म: अच्छा व्यापारी कैसे ढूँढें'),
  content: {
    ...picture(say('film', 'film-hi'), 448, 200),
    action: leadTo('media', { link: '/pages/pictures/videos/calling.webm', event_name: 'app_home_film' }),
  },
})
