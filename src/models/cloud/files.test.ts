/*
 * Checks two things against the sandbox platform: how the address of a news attachment is found
 * again, and when deleted files leave the store.
 */
import { expect, it, vi } from 'vitest'
import { errorReporter } from '@/core/notices/errorReporter'
import { open } from '@tests/open'
import { deleteFile, files, getDetails } from './files'

const page = () => null

it('finds the present address of what a news item carries, and reports one that is gone', async () => {
  const { platform } = await open(page, { as: 'anna' })
  const attachments = [{ id: 3, uuid: 'a', meta: { download_uri: '/files/3' } }]
  platform.rules.push({ path: '/channels/news/9', status: 200, body: { data: { id: 9, attachments }, meta: {} } })
  const report = vi.spyOn(errorReporter, 'throwError').mockReturnValue()
  // The attachment has no `uri` of its own, so its `download_uri` has to serve as both.
  expect((await getDetails('a', null, 3, 9)).meta).toEqual({ download_uri: '/files/3', uri: '/files/3' })
  expect(report).not.toHaveBeenCalled()
  // No attachment has id 4. The mocked reporter returns instead of throwing, so the call goes on
  // and yields no address.
  expect((await getDetails('b', null, 4, 9)).meta.uri).toBeUndefined()
  expect(report).toHaveBeenCalledOnce()
})

it('drops deleted files only when the platform has deleted them', async () => {
  const { platform } = await open(page, { as: 'anna' })
  files.insert([{ uuid: 'a' }, { uuid: 'b' }, { uuid: 'c' }])
  platform.rules.push({ path: '/channels/cloud/5012/delete', status: 500, times: 1 })
  // The rule above answers only once, so the second attempt gets this one.
  platform.rules.push({ path: '/channels/cloud/5012/delete', status: 200 })
  await expect(deleteFile(5012, ['a', 'b'])).rejects.toThrow()
  expect(files.all()).toHaveLength(3)
  await deleteFile(5012, ['a', 'b'])
  expect(files.all().map(({ uuid }) => uuid)).toEqual(['c'])
  // One request names both files; they are not deleted one by one when the first answer will do.
  expect(decodeURIComponent(platform.received.at(-1)!.path)).toContain('files[]=a&files[]=b')
})
