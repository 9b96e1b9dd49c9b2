import { getFormattedAmount } from '../../core/money'
import { getString } from '../../texts/localization'

/** For a limit that comes without words of its own: "Maximum: 20". */
export const getLimitText = (limit: number, unit = '') => `${getString('maximum')}: ${getFormattedAmount(limit)}${unit}`
