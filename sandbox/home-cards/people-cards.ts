import { referralReward } from '../services/referrals'
import { type Card, isBuyer, leadTo, picture, pictureAt } from './card-parts'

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
      'मैं ज़ोर्वी पर अपने ऑर्डर और पेमेंट दर्ज करता हूँ और हर मंडी के भाव देखता हूँ। आप भी जुड़ें:',
    ),
    button: { btn_text: say('Invite now', 'अभी बुलाएँ'), action: { event: 'app_home_refer' } },
    other: { text: say('See your rewards', 'अपने इनाम देखें'), action: leadTo('referral_details') },
  },
})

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
        'चलिए अपने ऑर्डर और पेमेंट ज़ोर्वी पर रखें, जहाँ दोनों उन्हें देख सकें।',
      ),
      button: { btn_text: say('Tell them', 'उन्हें बताएँ'), action: { event: 'app_home_invite' } },
    },
  }
}

type Voice = [name: string, place: string, role: string, rating: string, face: string, review: string]

export const voices: Card = ({ say }) => {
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
      say('Commission agent', 'आढ़ती'),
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
    sub_title: say('We write when an order or a payment comes.', 'ऑर्डर या पेमेंट आने पर हम लिखेंगे।'),
    ...picture('chat', 56, 64),
  },
})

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

export const updatePicture: Card = ({ say }) => ({
  card_type: 13,
  bg_color: '#E4F2FB',
  content: {
    html_content: `<div style="padding: 16px; text-align: center"><img src="${pictureAt('update')}" alt="${say('Update the app', 'ऐप अपडेट करें')}" width="88" height="88"><p><b>${say('Tap the phone to update', 'अपडेट के लिए फ़ोन पर टैप करें')}</b></p></div>`,
    action: update,
  },
})
