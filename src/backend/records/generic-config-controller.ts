import { signal } from '@preact/signals'
import { flag, recordReader, whole } from './fields'

/** How pictures are loaded from the network. */
export const readGenericConfig = recordReader({
  isHttp: flag('isHttp'),
  isCached: flag('isCached'),
  connectionLimit: whole('connectionLimit'),
})

export const GenericConfigController = { config: signal(readGenericConfig({})) }
