import { onLogOut } from './session'

/** What the home screen may show once after each start: the offer of an update, and the operator's pop-up. */
export const startPrompts = { mayOfferUpdate: true, mayShowPopUp: true }

export const renewStartPrompts = () => Object.assign(startPrompts, { mayOfferUpdate: true, mayShowPopUp: true })

onLogOut('prompts', renewStartPrompts)
