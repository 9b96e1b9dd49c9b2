/*
 * Turns one reply of the back end into the settings of the feed. The readers nest: the outer one
 * hands both `video_config` and `next_video_config` to one shared reader, which reads its rows
 * with the video reader. A missing number, flag or text becomes 0, false or "", but the two counts
 * become undefined, so that 0 posts can be told from no answer.
 */
import { flag, inside, recordReader, rows, text, toldWhole, whole } from './fields'

export type VideoItemModel = ReturnType<typeof readVideoItemModel>

const readVideoItemModel = recordReader({
  videoId: text('video_id'),
  videoUrl: text('video_url'),
  videoText: text('video_text'),
  videoThumbnailUrl: text('video_thumbnail_url'),
})

/**
 * Serves both video blocks, so a change of its keys affects the two alike.
 */
const readVideoConfig = recordReader({
  videoHeaderText: text('video_header_text'),
  videoData: rows('video_data', readVideoItemModel),
})

const readDSMasterDataItemModel = recordReader({ id: text('id'), value: text('value') })

export type DSMasterDataModel = ReturnType<typeof readDSMasterDataModel>

/** How the demand and supply feed is set up for a trader. */
export const readDSMasterDataModel = recordReader({
  quantityUnits: rows('quantity_units', readDSMasterDataItemModel),
  minRateRange: whole('min_rate_range'),
  maxRateRange: whole('max_rate_range'),
  maxImageCount: whole('max_image_count'),
  contactedCount: toldWhole('contacted_count'),
  postsCount: toldWhole('posts_count'),
  opsContact: text('ops_contact'),
  isManagedClient: flag('is_mq'),
  tickerFlag: flag('ticker_flag'),
  tickerText: text('ticker_text'),
  /** After how many posts the help videos stand. */
  videoPosition: whole('video_position'),
  videoFlag: flag('video_flag'),
  videoConfig: inside('video_config', readVideoConfig),
  nextVideoFlag: flag('next_video_flag'),
  nextVideoConfig: inside('next_video_config', readVideoConfig),
})
