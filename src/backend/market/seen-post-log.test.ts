import { beforeEach, expect, test, vi } from 'vitest'
import { AppPreferences } from '../../core/app-preferences'
import { done } from '../../core/outcome'
import { DatabaseHelper } from '../database/database-helper'
import { connectInMemory } from '../database/memory-connection'
import { sendSeenPosts } from '../rest-client/market'
import { recordSeenPost, uploadSeenPosts } from './seen-post-log'

vi.mock('../rest-client/market')
DatabaseHelper.connect = connectInMemory
const send = vi.mocked(sendSeenPosts)
const sentIds = () => JSON.parse(send.mock.lastCall![0]).map(({ post_id }: { post_id: string }) => post_id)

beforeEach(async () => {
  send.mockReset()
  AppPreferences.userId = '42'
  await DatabaseHelper.clearDatabase()
})

test('without posts nothing is sent', async () => {
  await uploadSeenPosts()
  expect(send).not.toHaveBeenCalled()
})

test('a post is told once it has been seen, and again only when nobody heard of it', async () => {
  for (const post of ['p1', 'p2', 'p1']) await recordSeenPost(post)
  send.mockResolvedValueOnce({ status: 'failed' })
  await uploadSeenPosts()
  expect(sentIds()).toEqual(['p1', 'p2'])

  // What he sees while the log travels is still to be told.
  send.mockImplementationOnce(async () => {
    await recordSeenPost('p3')
    return done({})
  })
  await Promise.all([uploadSeenPosts(), uploadSeenPosts()])
  expect(send).toHaveBeenCalledTimes(2)
  expect(sentIds()).toEqual(['p1', 'p2'])

  send.mockResolvedValueOnce(done({}))
  await uploadSeenPosts()
  expect(sentIds()).toEqual(['p3'])
})
