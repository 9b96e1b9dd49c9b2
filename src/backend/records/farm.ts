/** Whoever has no business but a farm is called by it. */
export const farm = 'Farmer'

export const isFarm = (businessName: string) => businessName.toLowerCase() === farm.toLowerCase()
