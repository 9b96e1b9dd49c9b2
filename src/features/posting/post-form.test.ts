import { beforeEach, expect, it, vi } from 'vitest'
import { finish } from '../../../sandbox/bad-connection'
import { createSandbox } from '../../../sandbox/sandbox'
import { readDSMasterDataModel } from '../../backend/records/ds-master-data-model'
import { readLocationModel } from '../../backend/records/location-model'
import { UserProfileSingleton } from '../../backend/records/user-profile-singleton'
import { AppPreferences } from '../../core/app-preferences'
import { isOnline } from '../../core/connection'
import { sendGlobalEvent } from '../../platform/analytics'
import { PostForm } from './post-form'

vi.mock('../../platform/analytics')

const sandbox = createSandbox({ ignoresKeys: true })

async function signIn(role: 'ca' | 'la') {
  const { token, user_id } = await sandbox.call('POST', 'traders', { mobile: '9700000001', role })
  Object.assign(AppPreferences, { apiToken: token, userId: user_id, userRole: role })
}

beforeEach(async () => {
  vi.stubGlobal('fetch', sandbox.fetch)
  await signIn('ca')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  return () => vi.useRealTimers()
})

function fillIn() {
  const form = new PostForm(readDSMasterDataModel({}))
  form.chooseCommodity({ id: '5', name: 'Onion' })
  form.place.value = readLocationModel({ district_id: '102' })
  const contact = { organisation: 'Asha Farms', contactName: 'Asha', phone: '9812345678' } as const
  for (const [name, text] of Object.entries(contact)) form.texts[name as keyof typeof contact].value = text
  return form
}

it('a post counts as submitted once it is sent, and once however often that is tried', async () => {
  const form = fillIn()
  const tryAgain = async () => (await finish(form.publish()))?.status

  isOnline.value = false
  expect(await tryAgain()).toBe('offline')
  isOnline.value = true
  // Whether the post is there already can't be found out, so it isn't sent.
  await sandbox.call('POST', 'rules', { service: 'DS_FEED', path: '/*/post/all', status: 500 })
  expect(await tryAgain()).toBe('failed')
  expect(sendGlobalEvent).not.toHaveBeenCalled()

  await sandbox.call('DELETE', 'rules')
  const publishing = { service: 'DS_FEED', method: 'POST', path: '/*/demand' }
  await sandbox.call('POST', 'rules', { ...publishing, lost: true, status: 500, times: 1 })
  expect(await tryAgain()).toBe('failed')
  expect(await tryAgain()).toBe('done')
  expect(sendGlobalEvent).toHaveBeenCalledExactlyOnceWith(
    'app_ds_feed_requirements_submit',
    'CLICK',
    expect.objectContaining({ commodity: 'Onion' }),
  )
})

it.each([
  { answer: 'says nothing of it', rule: { lost: true, status: 500 }, isKept: true },
  { answer: 'refuses it', rule: { status: 403 }, isKept: false },
])(
  'a photo that he removes after a failure stays in the store where the post may still come: the answer $answer',
  async ({ rule, isKept }) => {
    await signIn('la')
    const form = fillIn()
    await form.photos.add(new File(['onions'], 'onions.pdf'))
    await sandbox.call('POST', 'rules', { service: 'DS_FEED', method: 'POST', path: '/*/supply', times: 1, ...rule })
    expect((await finish(form.publish()))?.status).toBe('failed')
    await sandbox.call('DELETE', 'requests')
    form.photos.remove(form.photos.stored.peek()[0]!)
    const requests: { service: string }[] = await sandbox.call('GET', 'requests')
    expect(requests.filter(({ service }) => service === 'STORE')).toHaveLength(isKept ? 0 : 1)
  },
)

it('two blanks in a name that he types are one, so that others find his post', async () => {
  const form = fillIn()
  form.texts.contactName.value = 'Raju  Kumar '
  const fetch = vi.fn(sandbox.fetch)
  vi.stubGlobal('fetch', fetch)
  await finish(form.publish())
  expect(fetch.mock.calls.map(([, request]) => String(request?.body))).toContainEqual(
    expect.stringContaining('"contact_name":"Raju Kumar"'),
  )
})

it('a post that he has begun opens with all of it, and an untouched one is not kept', async () => {
  vi.spyOn(navigator, 'locks', 'get').mockReturnValue({ request: async () => {} } as never)
  await signIn('la')
  const begun = fillIn()
  await begun.photos.add(new File(['onions'], 'onions.pdf'))
  begun.texts.minPrice.value = '1850'
  const again = new PostForm(begun.config, begun.kept.content)
  expect([again.texts.minPrice.value, again.commodityId.value, again.place.value?.districtId]).toEqual([
    '1850',
    '5',
    '102',
  ])
  expect(again.photos.stored.value.map(({ url }) => url)).toEqual(begun.photos.stored.value.map(({ url }) => url))
  expect(new PostForm(begun.config).kept.content).toBeUndefined()
})

it('a place that he has taken out of a post that he has begun does not come back', async () => {
  vi.spyOn(navigator, 'locks', 'get').mockReturnValue({ request: async () => {} } as never)
  UserProfileSingleton.userData.value = {
    district: readLocationModel({ district_id: '101' }),
    businessItems: [],
  } as never
  const begun = new PostForm(readDSMasterDataModel({}))
  expect(begun.place.value?.districtId).toBe('101')
  begun.place.value = undefined
  expect(new PostForm(begun.config, JSON.parse(JSON.stringify(begun.kept.content))).place.value).toBeUndefined()
})
