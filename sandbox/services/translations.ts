/*
 * Answers the app's request for its captions and its intro slides in one language. The handler
 * reads the locale from the query, shortens it to a language code and refuses a code that
 * isLanguageCode doesn't accept. That code then picks one wording from each caption and each slide
 * title. The wordings are constants of the module, so the answer depends on the query alone.
 */
import { isLanguageCode, type LanguageCode } from '../../src/texts/languages'
import { done, refused, type SandboxService } from '../service'

/**
 * Because the record spans the whole LanguageCode union, the compiler rejects a text that lacks a
 * language, and wording[code] needs no fallback.
 */
type Wording = Record<LanguageCode, string>

/** The captions that the server's own documents name, such as the button of the maintenance page. */
const texts: Record<string, Wording> = {
  maintenance_try_again: {
    en: 'Try again',
    hi: 'फिर से कोशिश करें',
    hr: 'Phir se koshish karein',
    mr: 'पुन्हा प्रयत्न करा',
    gu: 'ફરી પ્રયાસ કરો',
    pa: 'ਦੁਬਾਰਾ ਕੋਸ਼ਿਸ਼ ਕਰੋ',
    bn: 'আবার চেষ্টা করুন',
    as: 'পুনৰ চেষ্টা কৰক',
    ta: 'மீண்டும் முயற்சிக்கவும்',
    te: 'మళ్లీ ప్రయత్నించండి',
    kn: 'ಮತ್ತೆ ಪ್ರಯತ್ನಿಸಿ',
  },
}

/** Slips of the pen that the operator has put right. */
const englishTexts = { textEmptyLoader: 'No Suppliers Added' }

/**
 * The app gets the slides in this order. An id also names a picture: 'rates' leads to
 * /pages/pictures/intro/rates.svg, so the two have to be renamed together.
 */
const slides: { id: string; title: Wording }[] = [
  {
    id: 'rates',
    title: {
      en: "Today's rates from every mandi",
      hi: 'हर मंडी के आज के भाव',
      hr: 'Har mandi ke aaj ke bhaav',
      mr: 'प्रत्येक मंडीचे आजचे भाव',
      gu: 'દરેક મંડીના આજના ભાવ',
      pa: 'ਹਰ ਮੰਡੀ ਦੇ ਅੱਜ ਦੇ ਭਾਅ',
      bn: 'প্রতিটি মান্ডির আজকের দর',
      as: 'প্ৰতিখন মাণ্ডিৰ আজিৰ দৰ',
      ta: 'ஒவ்வொரு மண்டியின் இன்றைய விலை',
      te: 'ప్రతి మార్కెట్ యార్డ్ నేటి రేట్లు',
      kn: 'ಪ್ರತಿ ಮಂಡಿಯ ಇಂದಿನ ದರಗಳು',
    },
  },
  {
    id: 'records',
    title: {
      en: 'Orders, bills and payments in one place',
      hi: 'ऑर्डर, बिल और पेमेंट एक ही जगह',
      hr: 'Order, bill aur payment ek hi jagah',
      mr: 'ऑर्डर, बिल आणि पेमेंट एकाच ठिकाणी',
      gu: 'ઓર્ડર, બિલ અને પેમેન્ટ એક જ જગ્યાએ',
      pa: 'ਆਰਡਰ, ਬਿੱਲ ਅਤੇ ਪੇਮੈਂਟ ਇੱਕੋ ਥਾਂ',
      bn: 'অর্ডার, বিল ও পেমেন্ট এক জায়গায়',
      as: 'অৰ্ডাৰ, বিল আৰু পেমেণ্ট একেঠাইতে',
      ta: 'ஆர்டர், பில், பேமெண்ட் ஒரே இடத்தில்',
      te: 'ఆర్డర్లు, బిల్లులు, పేమెంట్లు ఒకే చోట',
      kn: 'ಆರ್ಡರ್, ಬಿಲ್ ಮತ್ತು ಪೇಮೆಂಟ್ ಒಂದೇ ಕಡೆ',
    },
  },
  {
    id: 'partners',
    title: {
      en: 'Buyers and suppliers you can trust',
      hi: 'भरोसेमंद खरीदार और सप्लायर',
      hr: 'Bharosemand buyer aur supplier',
      mr: 'विश्वासू खरेदीदार आणि सप्लायर',
      gu: 'ભરોસાપાત્ર ખરીદદાર અને સપ્લાયર',
      pa: 'ਭਰੋਸੇਮੰਦ ਖਰੀਦਦਾਰ ਅਤੇ ਸਪਲਾਇਰ',
      bn: 'বিশ্বস্ত ক্রেতা ও সাপ্লায়ার',
      as: 'বিশ্বাসী ক্ৰেতা আৰু ছাপ্লায়াৰ',
      ta: 'நம்பகமான வாங்குபவர், சப்ளையர்',
      te: 'నమ్మకమైన కొనుగోలుదారులు, సప్లయర్లు',
      kn: 'ನಂಬಿಕಸ್ಥ ಖರೀದಿದಾರರು ಮತ್ತು ಸಪ್ಲೈಯರ್‌ಗಳು',
    },
  },
]

export const translations: SandboxService = {
  open: {
    'GET LOCALIZE /config/app_ui_config': ({ query }) => {
      const locale = query.appLang ?? ''
      // Only a trailing _IN is cut off: 'hi_IN' becomes 'hi', while a bare 'hi' stays as it is.
      const code = locale.replace(/_IN$/, '')
      if (!isLanguageCode(code)) return refused('This language is not known')
      // The captions lie under the locale as it was asked for, not under the shortened code, so a
      // request for hi_IN finds its texts at localization.hi_IN. Spreading englishTexts after the
      // others lets it win over an equal key, and for other languages the spread of false adds
      // nothing.
      return done({
        localization: {
          [locale]: {
            ...Object.fromEntries(Object.entries(texts).map(([key, wording]) => [key, wording[code]])),
            ...(code === 'en' && englishTexts),
          },
        },
        intro: slides.map(({ id, title }) => ({
          id,
          title: title[code],
          image: `/pages/pictures/intro/${id}.svg`,
          media_type: 'IMAGE',
        })),
      })
    },
  },
}
