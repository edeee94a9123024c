/*
 * Blocks person 10 once as ben and once as ada, through a page that has nothing but a button for
 * it. Each run follows the question, the request and the clearing of what was loaded or stored.
 */
import { expect, it } from 'vitest'
import { storedReply, storeReply } from '@/core/http/storage'
import { message } from '@/models/chat/message'
import { open } from '@tests/open'
import { blockPerson } from './blockPerson'

const page = { template: '<button @click="blockPerson(10)">Los</button>', setup: () => ({ blockPerson }) }

it.each([
  ['ben', 'Sie sehen dann nichts mehr von ihr.', 'ACTIVE'],
  ['ada', 'Ihr Account wird dann für alle gelöscht.', 'DELETED'],
])('tells %s what blocking does before it is done', async (as, words, state) => {
  const { screen, user, platform } = await open(page, { as })
  // The message of person 9 has to survive, which shows that only the blocked one's messages go.
  message.insertOrUpdate([9, 10].map((user_id) => ({ uuid: `by-${user_id}`, user_id })))
  await storeReply('/channels/chats/1/messages', { data: [{ uuid: 'by-10', user_id: 10 }] })
  await user.click(await screen.findByRole('button', { name: 'Los' }))
  await screen.findByText(words, { exact: false })
  // The question is still open, so nothing may have happened yet.
  expect(platform.person(10)!.state).toBe('ACTIVE')
  await user.click(await screen.findByRole('button', { name: 'Blockieren' }))
  await expect.poll(() => platform.received.filter(({ method }) => method === 'DELETE')).toHaveLength(1)
  // The request is the same for both, but the account stays ACTIVE for ben and becomes DELETED for
  // ada.
  await expect.poll(() => platform.person(10)!.state).toBe(state)
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  expect(message.all().map(({ uuid }) => uuid)).toEqual(['by-9'])
  await expect.poll(() => storedReply('/channels/chats/1/messages')).toBeUndefined()
})
