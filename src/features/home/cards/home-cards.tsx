import type { ComponentType, VNode } from 'preact'
import type { Field } from '../../../backend/records/fields'
import { getMapCheckedInt, getMapCheckedList, getMapCheckedMap, type JsonMap } from '../../../core/json-readers'
import { waitingUpdate } from '../../../platform/service-worker'
import { CustomBannerCard, ImageCard, readCustomBanner, readImageCard } from './banner-cards'
import { type CardProps, readCardHeader } from './card-records'
import { CarouselBannersCard, readCarouselBanners } from './carousel-card'
import { CreditCard, readCreditCard } from './credit-card'
import { FeedbackCard, readFeedback } from './feedback-card'
import { readUserMatrix, UserMatrixCard } from './figures-card'
import { HtmlCard, readHtml, UpdateHtmlCard } from './html-card'
import { InviteFriendCard, ReferFriendCard, readInvitation, readReferral } from './invitation-cards'
import { MandiRateCard, readMandiRates } from './rates-card'
import { readTitleCard, TitleCard } from './title-card'
import { InAppUpdateCard, readInAppUpdate } from './update-card'
import { readWhatsAppConsent, WhatsAppConsentCard } from './whatsapp-card'

/** How one kind of card is read and drawn. */
const card =
  <Content,>(read: Field<Content | undefined>, Card: ComponentType<CardProps<Content>>) =>
  (map: JsonMap) => {
    const content = read(getMapCheckedMap(map, 'content'))
    return content && <Card header={readCardHeader(map)} content={content} />
  }

/** Only while a newer version lies on the phone. */
const whileUpdateWaits =
  <Props extends object>(Card: ComponentType<Props>) =>
  (props: Props) =>
    waitingUpdate.value && <Card {...props} />

/** Every kind of card, by the number that the back end sends for it. */
const cards: Readonly<Record<number, (map: JsonMap) => VNode | undefined>> = {
  1: card(readTitleCard, TitleCard),
  2: card(readCreditCard, CreditCard),
  3: card(readImageCard, ImageCard),
  4: card(readCarouselBanners, CarouselBannersCard),
  5: card(readWhatsAppConsent, WhatsAppConsentCard),
  6: card(readCustomBanner, CustomBannerCard),
  7: card(readUserMatrix, UserMatrixCard),
  8: card(readMandiRates, MandiRateCard),
  9: card(readFeedback, FeedbackCard),
  10: card(readReferral, ReferFriendCard),
  11: card(readInvitation, InviteFriendCard),
  12: card(readInAppUpdate, whileUpdateWaits(InAppUpdateCard)),
  13: card(readHtml, whileUpdateWaits(UpdateHtmlCard)),
  14: card(readHtml, HtmlCard),
}

/** Stands for a card of no kind, or of one that only a newer version knows. */
const PlainStrip = () => <hr class="m-5 h-7.5 border-0 bg-green" />

/** The cards of the home tab, in the order in which the back end wants them seen. */
export const drawCards = (home: JsonMap) =>
  getMapCheckedList(home, 'cards', (map) => {
    const draw = cards[getMapCheckedInt(map, 'card_type')]
    return draw ? draw(map) : <PlainStrip />
  })
