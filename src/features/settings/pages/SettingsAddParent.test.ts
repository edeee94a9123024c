/*
 * Requests a parent code for a child and checks that the dialog with it opens only after a
 * successful answer.
 */
import { expect, it } from 'vitest'
import { open } from '@tests/open'
import SettingsAddParent from './SettingsAddParent.vue'

it('shows a new code for the chosen child, and none after a failure', async () => {
  const { screen, user, platform, sent } = await open(SettingsAddParent, { as: 'cora' })
  const path = '/users/8/childs/request-code'
  platform.rules.push({ path, status: 500, times: 1 })
  const ben = await screen.findByRole('button', { name: /Ben Keller/ })
  await user.click(ben)
  await expect.poll(() => sent('POST', path)).toHaveLength(1)
  expect(screen.queryByRole('dialog')).toBeNull()
  // Each poll clicks again, because a click may come while the failed request is still being
  // settled. The comma expression hands the dialog on to the poll.
  await expect.poll(async () => (await user.click(ben), screen.queryByRole('dialog'))).toBeTruthy()
  await screen.findByText(platform.person(8)!.parent_code!)
  expect(screen.getByRole<HTMLAnchorElement>('link').href).toContain(`&body=${platform.person(8)!.parent_code}`)
})
