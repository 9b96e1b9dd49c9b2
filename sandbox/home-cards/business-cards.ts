import { kycRecord } from '../services/kyc'
import { isUnpaid } from '../services/unpaid-orders'
import { helpNumber } from '../settings'
import { type Commodity, commodities, commodityWithId } from '../world/commodities'
import { creditOf, hasCreditLine } from '../world/credit-lines'
import { type Place, places, placeWithId } from '../world/places'
import { postsOf } from '../world/posts'
import { mandisWith, pricesOf } from '../world/prices'
import { type Card, isBuyer, leadTo, picture, pictureAt, type Reader, rupees } from './card-parts'

/** As traders say it, and near enough to be compared with a paper book: 4.73 lakh, or 17.05 lakh. */
function roughly(amount: number, { say }: Reader) {
  const inUnits = (unit: number) => `₹${Number((amount / unit).toFixed(2))} `
  if (amount >= 10_000_000) return inUnits(10_000_000) + say('Cr', 'करोड़')
  if (amount >= 100_000) return inUnits(100_000) + say('L', 'लाख')
  return rupees(amount)
}

const figures = (...items: [figure: string | number, caption: string][]) => ({
  card_type: 7,
  content: { items: items.map(([title, sub_title]) => ({ title: String(title), title_color: '#198548', sub_title })) },
})

/** What is unsettled, before anything else. */
export const ownFigures: Card = (reader) => {
  const { world, trader, say } = reader
  const unpaid = world.ordersOf(trader).filter((order) => isUnpaid(world, order))
  const due = unpaid.reduce((sum, order) => sum + world.unsettledAmount(order), 0)
  return figures(
    [roughly(due, reader), isBuyer(reader) ? say('To pay', 'देना है') : say('To receive', 'लेना है')],
    [unpaid.length, say('Orders not settled', 'बकाया ऑर्डर')],
    [world.partiesOf(trader).length, isBuyer(reader) ? say('Suppliers', 'सप्लायर') : say('Buyers', 'खरीदार')],
  )
}

/** For who has nothing of his own to count. */
export const marketFigures: Card = (reader) => {
  const { world, say } = reader
  const offers = postsOf(world).filter(({ kind }) => kind === (isBuyer(reader) ? 'SUPPLY' : 'DEMAND'))
  return figures(
    [places.length, say('Mandis', 'मंडियाँ')],
    [commodities.length, say('Commodities', 'फसलें')],
    [offers.length, isBuyer(reader) ? say('Offers today', 'आज के ऑफ़र') : say('Buyers today', 'आज के खरीदार')],
  )
}

/** The trader's own commodities first, then what most others deal in. */
const commoditiesFor = ({ trader }: Reader) =>
  [...new Set([...trader.commodityIds, 2, 1, 3, 19])].slice(0, 6).map((id) => commodityWithId(id)!)

const latestPrices = (commodity: Commodity) => mandisWith(commodity).map((place) => pricesOf(commodity, place, 2)[0]!)

/** A buyer looks for the lowest price, a supplier for the highest. */
export const rates: Card = (reader) => {
  const { say, nameOf } = reader
  return {
    card_type: 8,
    title: say("Today's mandi rates", 'आज के मंडी भाव'),
    sub_title: isBuyer(reader)
      ? say('The lowest price for a quintal', 'एक क्विंटल का सबसे कम भाव')
      : say('The highest price for a quintal', 'एक क्विंटल का सबसे ज़्यादा भाव'),
    content: {
      items: commoditiesFor(reader).map((commodity) => {
        const prices = latestPrices(commodity)
        const best = isBuyer(reader)
          ? Math.min(...prices.map(({ lowest }) => lowest))
          : Math.max(...prices.map(({ highest }) => highest))
        const name = nameOf(commodity)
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

const creditLook = { ...picture('credit-logo', 112, 24, 'zorvi_credit_image'), bg_image: pictureAt('credit-panel') }

export const credit: Card = ({ world, trader, say }) => {
  if (!hasCreditLine(world, trader)) {
    const isKnown = kycRecord(world, trader)?.kyc_status === 'success'
    return {
      card_type: 2,
      content: {
        deactivate_credit_card: {
          ...creditLook,
          ...picture('rupee-shield', 48, 48, 'rupee_shield_image'),
          title: say('Buy today, pay later', 'आज खरीदें, बाद में दें'),
          sub_title: isKnown
            ? say('Call customer care to ask for credit.', 'क्रेडिट के लिए कस्टमर केयर को कॉल करें।')
            : say('Finish your KYC to ask for credit.', 'क्रेडिट के लिए अपना KYC पूरा करें।'),
          action: isKnown ? leadTo('launcher', `tel:${helpNumber}`) : leadTo('kyc_details'),
        },
      },
    }
  }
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
          title: say('Cashback when you pay your credit back', 'क्रेडिट चुकाने पर कैशबैक'),
        },
        button: { action: leadTo('credit_history') },
      }),
    },
  }
}

const mandiFor = (commodity: Commodity, own: Place | undefined) => {
  const mandis = mandisWith(commodity)
  return mandis.find((place) => place === own) ?? mandis.find(({ state }) => state === own?.state) ?? mandis[0]!
}

/** How prices have moved where the trader sells or buys. */
export const news: Card = (reader) => {
  const { trader, say, nameOf } = reader
  const own = placeWithId(trader.placeId)
  const lines = commoditiesFor(reader)
    .slice(0, 3)
    .map((commodity) => {
      const place = mandiFor(commodity, own)
      const [now, before] = pricesOf(commodity, place, 3)
      const change = now!.modal - before!.modal
      const sign = change < 0 ? '▼' : '▲'
      return `<li><b>${nameOf(commodity)}</b>, ${say(place.city.en, place.city.hi)}: ${rupees(now!.modal)} <span style="color: ${change < 0 ? '#a1131a' : '#14713d'}">${sign} ${rupees(Math.abs(change))}</span></li>`
    })
  return {
    card_type: 14,
    bg_color: '#F1F4F7',
    content: {
      html_content: `<div style="padding: 8px 16px"><h3>${say('How prices have moved', 'भाव कैसे बदले')}</h3><ul>${lines.join('')}</ul><p><a href="/?screenName=mandi_mandiwise_rate">${say('Look at your mandi', 'अपनी मंडी देखें')}</a></p></div>`,
    },
  }
}
