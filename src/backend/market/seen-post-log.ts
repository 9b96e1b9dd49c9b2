import { AppPreferences } from '../../core/app-preferences'
import type { Outcome } from '../../core/outcome'
import { DatabaseHelper } from '../database/database-helper'
import { sendSeenPosts } from '../rest-client/market'

interface SeenPost {
  postId: string
  timestamp: string
}

/** Notes the first time that he sees a post. What can't be written down is only missing from the operator's log. */
export const recordSeenPost = (postId: string) =>
  DatabaseHelper.run('INSERT OR IGNORE INTO visible_ds_posts VALUES (?, ?)', [postId, String(Date.now())]).catch(
    () => undefined,
  )

const isAnswer = ({ status }: Outcome<unknown>) => status === 'done' || status === 'refused'

async function upload() {
  // Whoever has signed out leaves no log.
  if (!AppPreferences.userId) return
  const seen = await DatabaseHelper.query<SeenPost>('SELECT postId, timestamp FROM visible_ds_posts')
  if (seen.length === 0) return
  const posts = seen.map(({ postId, timestamp }) => ({ post_id: postId, timestamp }))
  if (!isAnswer(await sendSeenPosts(JSON.stringify(posts)))) return
  // What he has seen meanwhile waits for the next time.
  const rows = seen.map(({ postId }) => [postId])
  await DatabaseHelper.transaction([{ sql: 'DELETE FROM visible_ds_posts WHERE postId = ?', rows }])
}

let uploading: Promise<void> | undefined

/** Tells the operator which posts the trader has looked at. What doesn't arrive is told the next time. */
export function uploadSeenPosts(): Promise<void> {
  uploading ??= upload()
    .catch(() => undefined)
    .finally(() => {
      uploading = undefined
    })
  return uploading
}
