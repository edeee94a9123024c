/*
 * Lets members of a channel start, join, rate and end video conferences. Starting one stores it
 * and posts a message in the channel that points to it; the later requests find it through its
 * channel and change it in place. It is over when the moderator ends it or its time runs out, and
 * then nobody can join any more. Records are built for the member who asks, so their rights
 * differ.
 */
import { Hono } from 'hono'
import { channelOf, demand } from '../access.ts'
import { post, tell } from '../chat.ts'
import { conferenceRecord, conferencesOf, createConference } from '../records/conference.ts'
import { displayname, personRow } from '../records/person.ts'
import { fieldsOf, matches, one, page, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { MINUTE, moment, now } from '../times.ts'

function conferenceOf(c: Request) {
  const { channel, member } = channelOf(c)
  // The search is limited to this channel, so a conference of another channel is not found under
  // this address.
  const own = conferencesOf(c.var.platform).filter(({ channel_id }) => channel_id === channel.id)
  return { channel, member, conference: one(c, own, 'conference', 'Diese Videokonferenz gibt es nicht.') }
}

export default new Hono<Sandbox>()
  .post('/channels/:channel/conferences', async (c) => {
    const { platform } = c.var
    const { channel, member } = channelOf(c)
    demand('start-conference', channel, member)
    const { name, expires_at: minutes } = await fieldsOf(c)
    if (!text(name).trim()) refuse(422, 'Die Videokonferenz braucht einen Namen.')
    const created_at = now()
    // The field expires_at arrives as a number of minutes: 45 sent at 10:00 gives 10:45. A
    // missing, zero or unreadable value counts as 90.
    const end = new Date(created_at).getTime() + (Number(minutes) || 90) * MINUTE
    const conference = createConference(platform.nextId(), {
      channel_id: channel.id,
      name: text(name),
      moderator_id: member.id,
      expires_at: moment(new Date(end)),
    })
    conferencesOf(platform).push(conference)
    // Ties the chat message to the conference, which shares its time of creation with it.
    const target = { target_type: 'conferences', target_id: conference.id } as const
    post(platform, channel, member, conference.name, { created_at, ...target })
    return c.json(reply(conferenceRecord(conference, member)))
  })
  .get('/channels/:channel/conferences/:conference', (c) => {
    const { conference, member } = conferenceOf(c)
    return c.json(reply(conferenceRecord(conference, member)))
  })
  .post('/channels/:channel/conferences/:conference/join', (c) => {
    const { conference, member } = conferenceOf(c)
    // Two ways to be over: ended by hand, or past the planned end, compared as text.
    if (conference.ended_at || conference.expires_at < now()) refuse(422, 'Die Videokonferenz ist schon zu Ende.')
    // Participants are a set, so joining again does not list anybody twice.
    conference.participants.add(member.id)
    const conference_link = `${c.var.platform.origin}/sandbox/meeting/${conference.uuid}?name=${encodeURIComponent(displayname(member))}`
    return c.json(reply({ ...conferenceRecord(conference, member), conference_link }))
  })
  .post('/channels/:channel/conferences/:conference/end-conference', (c) => {
    const { channel, conference, member } = conferenceOf(c)
    if (conference.moderator_id !== member.id) refuse(403, 'Nur wer die Videokonferenz begonnen hat, kann sie beenden.')
    conference.ended_at = now()
    // The record is built anew for each recipient, as it depends on who looks at it.
    tell(c.var.platform, channel, 'conference.ended', (other) => conferenceRecord(conference, other))
    return c.json(reply(conferenceRecord(conference, member)))
  })
  .get('/channels/:channel/conferences/:conference/participants', (c) => {
    const { conference, member } = conferenceOf(c)
    // Asks the record for the right, so this answer agrees with what the member was told about the
    // conference.
    if (!conferenceRecord(conference, member).can['view-participants'])
      refuse(403, 'Wer teilnimmt, sieht nur, wer die Videokonferenz begonnen hat.')
    const people = [...conference.participants].map((id) => c.var.platform.person(id)!)
    return page(
      c,
      people.filter((person) => matches(c, displayname(person))),
      personRow,
    )
  })
  .put('/channels/:channel/conferences/:conference/feedback', async (c) => {
    const { conference, member } = conferenceOf(c)
    // One rating per member: a second one replaces the first.
    conference.ratings.set(member.id, Boolean((await fieldsOf(c))['feedback_quality']))
    return c.json(reply(null))
  })
  .delete('/channels/:channel/conferences/:conference/feedback', (c) => {
    const { conference, member } = conferenceOf(c)
    conference.ratings.delete(member.id)
    return c.json(reply(null))
  })
