/*
 * Serves the events of the calendar. Whoever takes part in an event may read it, but only the
 * person who entered it may change or cancel it. New and changed events both pass through
 * eventFrom, which checks the fields and turns the invited people into channels, so an event
 * stores its audience as channel ids alone. The handlers then store the event and, if wanted, tell
 * the other participants.
 */
import { Hono } from 'hono'
import { conversation } from '../chat.ts'
import { remind } from '../notifications.ts'
import { membershipOf } from '../records/channel.ts'
import { cancelledEvents, eventRecord, participantsOf, takesPart, type Event } from '../records/event.ts'
import { caller, fieldsOf, numbers, one, refuse, reply, text, type Request, type Sandbox } from '../requests.ts'
import { mayWrite } from './members.ts'

function eventOf(c: Request) {
  const { platform } = c.var
  const person = caller(c)
  // The lookup is narrowed to events in which the caller takes part, so the routes below need no
  // further check for reading.
  const event = one(c, platform.events, 'event', 'Diesen Termin gibt es nicht mehr.', (found) =>
    takesPart(platform, found, person),
  )
  return { platform, person, event }
}

/**
 * Goes through eventOf first, so the author has to be able to find the event like everyone else
 * before he may change it.
 */
function ownEventOf(c: Request) {
  const found = eventOf(c)
  if (found.event.user_id !== found.person.id) refuse(403, 'Das darf nur, wer den Termin eingetragen hat.')
  return found
}

/**
 * Only the exact spellings count. Anything else, such as "exam" or a missing value, becomes a
 * MEETING.
 */
const category = (value: unknown) => (['TRIP', 'EXAM'] as const).find((known) => known === value) ?? 'MEETING'

/**
 * The pattern fixes the width of every part, which is what lets moments be compared as strings.
 * Parsing then sorts out impossible values: month 13 fits the pattern but is no date.
 */
const isMoment = (value: string) => /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(value) && !Number.isNaN(Date.parse(value))

/** Reads an event as the editor sends it. Persons take part through the conversation with them. */
async function eventFrom(c: Request, id: number): Promise<Event & { is_notifiable: boolean }> {
  const { platform } = c.var
  const person = caller(c)
  if (!person.can['create-events']) refuse(403, 'Termine eintragen dürfen hier nur andere.')
  const fields = await fieldsOf(c)
  const name = text(fields['name']).trim()
  const begins_at = text(fields['begins_at'])
  const ends_at = text(fields['ends_at'])
  if (name.length < 2 || name.length > 150) refuse(400, 'Der Name braucht 2 bis 150 Zeichen.')
  if (!isMoment(begins_at) || !isMoment(ends_at)) refuse(400, 'Der Termin braucht einen Beginn und ein Ende.')
  // Comparing strings is right only because both have passed isMoment. An event may end at the
  // moment it begins.
  if (ends_at < begins_at) refuse(400, 'Der Termin endet, bevor er beginnt.')
  // Channels of which the caller is no member are left out without an error, and so are people
  // below to whom he may not write.
  const own = platform.channels.filter(
    (channel) => numbers(fields['channels']).includes(channel.id) && membershipOf(channel, person),
  )
  const people = platform.people.filter(
    (other) => numbers(fields['users']).includes(other.id) && mayWrite(person)(other),
  )
  // The id comes from outside: a fresh one for a new event, the old one for a change.
  // is_notifiable is no part of an event, so both handlers take it off before storing. It counts
  // as yes unless it is exactly false.
  return {
    id,
    user_id: person.id,
    name,
    begins_at,
    ends_at,
    is_all_day: Boolean(fields['is_all_day']),
    category: category(fields['category']),
    location: text(fields['location']) || null,
    description: text(fields['description']) || null,
    channel_ids: [...own, ...people.map((other) => conversation(platform, person, other))].map((channel) => channel.id),
    is_notifiable: fields['is_notifiable'] !== false,
  }
}

/** Tells the others of an event in their notification centres. */
function announce(c: Request, event: Event, content: string): void {
  const { platform } = c.var
  // Whoever entered the event is left out, as he knows of it already.
  const others = participantsOf(platform, event).filter(({ id }) => id !== event.user_id)
  for (const person of others) remind(platform, person, content, { target_type: 'event', target_id: event.id })
}

export default new Hono<Sandbox>()
  .get('/channels/calendars/events/dateRange', (c) => {
    const { platform } = c.var
    const person = caller(c)
    // Without bounds every event fits: the empty string sorts before all moments, and "9" after
    // those of every year up to 8999.
    const { from = '', to = '9' } = c.req.query()
    const events = platform.events
      .filter((event) => event.begins_at <= to && event.ends_at >= from && takesPart(platform, event, person))
      .sort((one, other) => one.begins_at.localeCompare(other.begins_at))
    return c.json(reply(events.map((event) => eventRecord(platform, event, person))))
  })
  .post('/channels/calendars/events', async (c) => {
    const { platform } = c.var
    // Nothing is stored until eventFrom has accepted all fields, so a refusal leaves no half-made
    // event behind.
    const { is_notifiable, ...event } = await eventFrom(c, platform.nextId())
    platform.events.push(event)
    if (is_notifiable) announce(c, event, 'Neuer Termin')
    return c.json(reply(eventRecord(platform, event, caller(c)), [], ['Der Termin ist gespeichert.']))
  })
  .get('/channels/calendars/events/:event', (c) => {
    const { platform, person, event } = eventOf(c)
    return c.json(reply(eventRecord(platform, event, person)))
  })
  .put('/channels/calendars/events/:event', async (c) => {
    const { platform, person, event } = ownEventOf(c)
    const { is_notifiable, ...changed } = await eventFrom(c, event.id)
    // Changes the stored object itself, so its place in platform.events stays valid. The
    // announcement comes afterwards and goes by the channels of the changed event.
    Object.assign(event, changed)
    if (is_notifiable) announce(c, event, 'Termin geändert')
    return c.json(reply(eventRecord(platform, event, person), [], ['Der Termin ist gespeichert.']))
  })
  .delete('/channels/calendars/events/:event', (c) => {
    const { platform, event } = ownEventOf(c)
    // The event moves from the current ones to the cancelled ones. It can still be announced,
    // because announce is given the object and does not look it up. Here silence is the default,
    // other than for new and changed events.
    platform.events = platform.events.filter((other) => other !== event)
    cancelledEvents(platform).push(event)
    if (['true', '1'].includes(c.req.query('is_notifiable') ?? '')) announce(c, event, 'Termin abgesagt')
    return c.json(reply(null, [], ['Der Termin ist gelöscht.']))
  })
