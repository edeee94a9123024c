import { expect, it } from 'vitest'
import { open } from '@tests/open'
import { post } from '../../../../sandbox/chat'
import { isConnected } from '../../../../tests/support/connection'

// jsdom lays nothing out
Element.prototype.scrollTo = () => {}

const page = { template: '<RouterView />' }

it('tells the platform that the first message of an open chat was read', async () => {
  const { screen, platform, sent, router } = await open(page, { as: 'anna' })
  const channel = platform.channels.find(({ id }) => id === 15)!
  channel.messages.splice(0)
  await router.push('/channels/15/chat')
  await screen.findByText('Noch keine Nachrichten')
  await expect.poll(isConnected).toBe(true)
  post(platform, channel, platform.person(8)!, 'Guten Morgen!')
  await screen.findByText('Guten Morgen!')
  await expect.poll(() => sent('POST', '/channels/chats/1015/read')).toHaveLength(1)
})
