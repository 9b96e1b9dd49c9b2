import type { DSMasterDataModel } from '../../backend/records/ds-master-data-model'
import { AppPreferences } from '../../core/app-preferences'

/** The market may allow fewer photos than the rest of the app, or say nothing of it. */
export const getPhotoLimit = (config?: DSMasterDataModel) => config?.maxImageCount || AppPreferences.maxImagesAllowed
