/** The business name of a farmer: his farm has none of its own. */
export const farm = 'Farmer'

export const isFarm = (businessName: string) => businessName.toLowerCase() === farm.toLowerCase()
