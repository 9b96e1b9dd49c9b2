import { decimal, flag, recordReader, text, whole } from '../records/fields'

export type TruckVariant = ReturnType<typeof readTruckVariant>

/** How much a truck takes. */
export const readTruckVariant = recordReader({
  id: whole('id'),
  weight: decimal('weight'),
  weightUnit: text('weight_unit'),
  weightInKg: decimal('weight_in_kg'),
  isOffered: flag('visible_on_app'),
})
