/*
 * Draws short information pages in English or Hindi, hands out picture files from a folder and
 * gathers five further routers under one. The wording is plain data: one object for each page,
 * with both languages in it. `shown` turns such an object into a request handler that picks the
 * language and fills a single HTML template, so a change to the template shows on all four text
 * pages. The routes are set up while the module loads, which is why the texts and `shown` stand
 * above them.
 */
import { join } from 'node:path'
import { type Context, Hono } from 'hono'
import { html } from 'hono/html'
import { billPages } from './bills'
import { checkoutPage } from './checkout'
import type { Environment } from './environment'
import { goodsPictures } from './goods-pictures'
import { receipts } from './receipts'
import { helpNumber } from './settings'
import { slips } from './slips'
import { StaticFolder } from './static-folder'

/**
 * One page in one language. The sections are drawn in the order of the list, each as a heading
 * with one paragraph under it.
 */
interface PageText {
  title: string
  /** Heading and text, as often as needed. */
  sections: [heading: string, text: string][]
}

/**
 * `satisfies` checks each language against PageText but leaves `en` and `hi` as known keys.
 * Annotated as a Record instead, the object would no longer fit the parameter of `shown`, which
 * demands both. The help number is put into the text once, when the module loads. The hours of
 * customer care are written out here in both languages and again in a banner of rate-banners.ts,
 * so a change has to be made in all of these places.
 */
const faq = {
  en: {
    title: 'Questions and answers',
    sections: [
      ['How do I record an order?', 'Open Orders, tap Add order, choose the trader and add a photo of the slip.'],
      ['Who sees my orders?', 'You and the trader with whom you made the order. Nobody else.'],
      ['How do I change my mobile number?', 'Open your profile, edit it and choose the new number. We send it a code.'],
      ['I need help. Whom do I call?', `Our customer care on ${helpNumber}, every day from 7 am to 9 pm.`],
    ],
  },
  hi: {
    title: 'सवाल और जवाब',
    sections: [
      ['ऑर्डर कैसे दर्ज करें?', 'ऑर्डर खोलें, नया ऑर्डर चुनें, व्यापारी चुनें और पर्ची की फ़ोटो जोड़ें।'],
      ['मेरे ऑर्डर कौन देखता है?', 'आप और वह व्यापारी जिसके साथ ऑर्डर हुआ। और कोई नहीं।'],
      ['मोबाइल नंबर कैसे बदलें?', 'अपनी प्रोफ़ाइल खोलें और नया नंबर डालें। हम उस पर एक कोड भेजते हैं।'],
      ['मदद के लिए किसे कॉल करें?', `हमारी कस्टमर केयर ${helpNumber}, रोज़ सुबह 7 से रात 9 बजे तक।`],
    ],
  },
} satisfies Record<string, PageText>

const privacy = {
  en: {
    title: 'Privacy',
    sections: [
      ['What we keep', 'Your number, your business details, and the orders and payments that you record.'],
      ['What we do with it', 'We show it to you and to your trading partners in an order, and to nobody else.'],
      ['Your rights', 'You can ask for your data or have your account deleted at any time. Call customer care.'],
    ],
  },
  hi: {
    title: 'गोपनीयता',
    sections: [
      ['हम क्या रखते हैं', 'आपका नंबर, आपके व्यापार की जानकारी, और आपके दर्ज किए ऑर्डर और पेमेंट।'],
      ['उसका क्या करते हैं', 'हम उसे आपको और उस ऑर्डर के व्यापारी को दिखाते हैं, और किसी को नहीं।'],
      ['आपके अधिकार', 'आप कभी भी अपनी जानकारी माँग सकते हैं या खाता हटवा सकते हैं। कस्टमर केयर को कॉल करें।'],
    ],
  },
} satisfies Record<string, PageText>

/**
 * The rule for rewards stands here in both languages, and a banner in rate-banners.ts points to
 * this page for it.
 */
const terms = {
  en: {
    title: 'Terms and conditions',
    sections: [
      ['Who may use Zorvi', 'Traders, commission agents and farmers in India who are at least 18 years old.'],
      ['Your records', 'You answer for what you record. The other trader can reject an order that is not right.'],
      [
        'Rewards',
        'An invitation is rewarded after the first order and the first payment of the trader whom you invited.',
      ],
    ],
  },
  hi: {
    title: 'नियम और शर्तें',
    sections: [
      ['कौन इस्तेमाल कर सकता है', 'भारत के व्यापारी, आढ़ती और किसान जो कम से कम 18 साल के हैं।'],
      ['आपके रिकॉर्ड', 'आप जो दर्ज करते हैं उसकी ज़िम्मेदारी आपकी है। दूसरा व्यापारी गलत ऑर्डर ठुकरा सकता है।'],
      ['इनाम', 'बुलाए गए व्यापारी के पहले ऑर्डर और पहले पेमेंट के बाद इनाम मिलता है।'],
    ],
  },
} satisfies Record<string, PageText>

const store = {
  en: {
    title: 'Zorvi for traders',
    sections: [
      ['Rates, orders and payments', 'The app of the mandi: for commission agents, loaders and farmers.'],
      ['Install it', 'Open Zorvi in your browser and choose "Add to home screen" in its menu.'],
    ],
  },
  hi: {
    title: 'व्यापारियों के लिए ज़ोर्वी',
    sections: [
      ['भाव, ऑर्डर और पेमेंट', 'मंडी का ऐप: आढ़ती, सप्लायर और किसानों के लिए।'],
      ['इंस्टॉल करें', 'ब्राउज़र में ज़ोर्वी खोलें और मेन्यू में "होम स्क्रीन पर जोड़ें" चुनें।'],
    ],
  },
} satisfies Record<string, PageText>

/** The app shows this page without a title bar of its own: the way back is the page's. */
const header = (title: string, wayBack: string) => html`<header>
    <button type="button" aria-label="${wayBack}" onclick="parent.postMessage('appActivityBack', '*')">
      <svg width="24" height="24" fill="none" stroke="#fff" stroke-width="2"><path d="M20 12H4m7-7-7 7 7 7" /></svg>
    </button>
    <h1>${title}</h1>
  </header>`

/**
 * Takes the texts once, at registration, and returns the handler that runs for each request. With
 * `hasHeader` the title stands in the green bar with the way back; without it the title is a plain
 * heading.
 */
const shown =
  (texts: { en: PageText; hi: PageText }, hasHeader = false) =>
  (c: Context<Environment>) => {
    // Only the exact value `hi` gives Hindi. A missing `lang`, or another one such as `mr`, falls
    // back to English, so the lookup in `texts` always finds a page.
    const language = c.req.query('lang') === 'hi' ? 'hi' : 'en'
    const { title, sections } = texts[language]
    // The `html` tag escapes the strings put into it, so quotation marks in the wording come out
    // as text. The header and the sections are themselves made with `html` and therefore go in as
    // markup; a plain string with tags would be shown literally.
    return c.html(html`<!doctype html>
<html lang="${language}">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>${title}</title>
  <style>
    body { max-width: 40rem; margin: 0 auto; padding: 1rem; font: 1rem/1.5 Roboto, "Noto Sans", sans-serif; color: #0f0f0f }
    h1 { font-size: 1.5rem; color: #198548 }
    h2 { margin: 1.5rem 0 0; font-size: 1rem }
    p { margin: .25rem 0; color: #52575c }
    header { display: flex; gap: 1rem; align-items: center; margin: -1rem -1rem 1rem; padding: 1rem; background: #219653 }
    header h1 { margin: 0; font-size: 1.25rem; font-weight: 400; color: #fff }
    button { display: flex; border: 0; padding: 0; background: none }
  </style>
  ${hasHeader ? header(title, language === 'hi' ? 'वापस' : 'Back') : html`<h1>${title}</h1>`}
  ${sections.map(([heading, text]) => html`<h2>${heading}</h2><p>${text}</p>`)}
</html>`)
  }

/** The operator's web pages, and the pictures that the services' answers name. */
export const pages = new Hono<Environment>()

pages.get('/faq', shown(faq, true))
pages.get('/privacy', shown(privacy))
pages.get('/terms', shown(terms))
pages.get('/store', shown(store))

/**
 * The folder is looked up beside this module, not in the directory where the process was started.
 * The wildcard route below gives it the path without its first part:
 * `/pages/pictures/banners/truck.svg` becomes `/banners/truck.svg`. `c.req.path` is the full path
 * of the request, so that cut holds only while this router is mounted under `/pages`.
 */
const pictures = new StaticFolder(join(import.meta.dirname, 'pictures'))

// When the folder has no answer, `??` turns that into a 404. A picture may be cached for a day
// (86400 seconds), so a replaced file can take that long to show.
pages.get('/store-badge.svg', (c) => pictures.answer(c, '/store-badge.svg', 'max-age=86400') ?? c.notFound())
pages.get(
  '/pictures/*',
  (c) => pictures.answer(c, c.req.path.slice('/pages/pictures'.length), 'max-age=86400') ?? c.notFound(),
)

// The prefixes differ from each other and from the paths above, so the order of these lines
// doesn't matter.
pages.route('/goods', goodsPictures)
pages.route('/slips', slips)
pages.route('/receipts', receipts)
pages.route('/bills', billPages)
pages.route('/checkout', checkoutPage)
