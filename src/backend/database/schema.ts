const commodities = `
  colAIId INTEGER PRIMARY KEY,
  mandiColId TEXT,
  mandiColName TEXT,
  mandiColCategory TEXT,
  mandiColWeight TEXT,
  mandiColImageUrl TEXT,
  mandiColDefaultName TEXT,
  mandiColActive INTEGER DEFAULT 0`

const counterparties = `
  colAIId INTEGER PRIMARY KEY,
  user_id TEXT,
  firstName TEXT,
  businessName TEXT,
  location TEXT,
  role TEXT,
  username TEXT,
  laRating REAL,
  caRating REAL,
  profileStatus TEXT,
  globalCa TEXT,
  globalLa TEXT,
  zorviAssured TEXT,
  mappedLocation TEXT,
  profileImage TEXT,
  pendingAmount TEXT,
  hasInvalidNumber TEXT,
  isFarmer TEXT,
  security_check_enabled TEXT,
  holder_name TEXT,
  account_number TEXT,
  ifsc TEXT,
  is_visible TEXT,
  business_items TEXT,
  district TEXT,
  districtId TEXT,
  commodity_ids TEXT,
  pending_amount REAL,
  isManagedClient INTEGER`

const tables = {
  user_commodities_table: commodities,
  other_commodities_table: commodities,
  /** The commodity master; the two maps are names per language, as JSON. */
  all_commodities_table: `
  commodityColAutoId INTEGER PRIMARY KEY,
  commodityColId INTEGER DEFAULT 0,
  commodityColCategoryMap TEXT,
  commodityColCommodityMap TEXT,
  commodityColImageUrl TEXT`,
  user_agents_global_pool_table: counterparties,
  user_agents_loaders_buyers_table: counterparties,
  /** Posts that were on screen and are still to be reported, with the milliseconds since 1970. */
  visible_ds_posts: 'postId TEXT PRIMARY KEY, timestamp TEXT',
  /** The one trader whose rows these are. */
  database_owner: 'user_id TEXT',
}

const createAll = [
  ...Object.entries(tables).flatMap(([name, columns]) => [
    `DROP TABLE IF EXISTS ${name}`,
    `CREATE TABLE ${name} (${columns})`,
  ]),
  // One row a counterparty: storing him again is an upsert, and finding him no search through thousands.
  'CREATE UNIQUE INDEX counterparty_user_id ON user_agents_loaders_buyers_table (user_id)',
]

/**
 * Another one with each change of the text above, in the 32 bits that SQLite has for it. A file with any other version
 * is emptied and built anew: what it holds can be fetched again.
 */
export const schemaVersion = createAll
  .join()
  .split('')
  .reduce((version, letter) => Math.imul(version ^ letter.charCodeAt(0), 0x01000193), 0)

/** Builds every table anew, whatever there was. */
export const createTables = [...createAll, `PRAGMA user_version = ${schemaVersion}`]
