/*
 * Moves the chat and files of a group to its partner for the new school year, or closes the
 * question without a move. A group waits while is_movable is set; moving, starting afresh and
 * archiving all clear it, which also takes the group out of the lists of partners. Each of these
 * demands the right 'move-channel-content', and a move demands it for both groups.
 */
import { Hono } from 'hono'
import { channelOf, demand } from '../access.ts'
import type { Platform } from '../platform.ts'
import { channelRecord, membershipOf, type Channel } from '../records/channel.ts'
import type { Person } from '../records/person.ts'
import { caller, fieldsOf, refuse, reply, type Request, type Sandbox } from '../requests.ts'
import { now } from '../times.ts'

/** The groups of the other year that could be the partner of a group in its move to the new school year. */
const partnersOf = (platform: Platform, channel: Channel, person: Person) =>
  platform.channels.filter(
    (other) => other.is_movable && other.group !== channel.group && membershipOf(other, person)?.is_admin,
  )

/** Ends the wait of a group for a decision. */
const decide = (changes: Partial<Channel>) => (c: Request) => {
  const { channel, member } = channelOf(c)
  demand('move-channel-content', channel, member)
  // The changes come last and win. Starting afresh passes none and only ends the wait; archiving
  // also disables the group.
  Object.assign(channel, { is_movable: false, updated_at: now() }, changes)
  return c.json(reply(channelRecord(c.var.platform, channel, member)))
}

export default new Hono<Sandbox>()
  .get('/channels/:channel/content-move/related-channels', (c) => {
    const { platform } = c.var
    const { channel, member } = channelOf(c)
    const self = partnersOf(platform, channel, member).map((partner) => channelRecord(platform, partner, member))
    return c.json(reply({ self, others: {} }))
  })
  .get('/channels/:channel/content-move/related-channels/single', (c) => {
    const { platform } = c.var
    const { channel, member } = channelOf(c)
    const [partner] = partnersOf(platform, channel, member)
    // Only the first partner is given, and an empty object if there is none.
    return c.json(reply(partner ? channelRecord(platform, partner, member) : {}))
  })
  .post('/channels/content-move/move', async (c) => {
    const { platform } = c.var
    const person = caller(c)
    const { old_channel_id, new_channel_id, cloud, chat } = await fieldsOf(c)
    // Ids in the body may be text, so they are made numbers before comparing.
    const find = (wanted: unknown) => platform.channels.find(({ id }) => id === Number(wanted))
    const from = find(old_channel_id)
    const to = find(new_channel_id)
    if (!from || !to || from === to) refuse(404, 'Diese Gruppen gibt es nicht.')
    demand('move-channel-content', from, person)
    demand('move-channel-content', to, person)
    // splice(0) empties the old chat and returns its messages, which go in front of the newer
    // ones: [a, b] and [c] become [a, b, c].
    if (chat) to.messages.unshift(...from.messages.splice(0))
    // Only cloud_id changes. Files keep their uuid and parent_id, so the folders stay intact.
    if (cloud) for (const file of platform.files) if (file.cloud_id === from.cloud_id) file.cloud_id = to.cloud_id
    Object.assign(from, { is_movable: false, is_disabled: true, content_moved_at: now() })
    // Has to follow the move of the messages, since the last of them sets the activity. Without
    // any message the old value stays.
    Object.assign(to, { is_movable: false, activity_at: to.messages.at(-1)?.created_at ?? to.activity_at })
    const [old_channel, new_channel] = [from, to].map((channel) => channelRecord(platform, channel, person))
    return c.json(reply({ old_channel, new_channel }))
  })
  .put('/channels/:channel/content-move/start', decide({}))
  .put('/channels/:channel/content-move/archive', decide({ is_disabled: true }))
