/*
 * Keeps for each person the devices that receive notifications, the switches that say what is
 * wanted, and the quiet hours of each weekday. Devices and the targets of pushed notifications
 * live in the platform's shared state, while settings and pauses sit on the person. A phone first
 * registers its token, which a push test requires, and later trades the token of a notification
 * for the address it leads to.
 */
import { Hono } from 'hono'
import { owner } from '../access.ts'
import { settingsOf, type Person } from '../records/person.ts'
import { spanRecord, WEEKDAYS, type Span } from '../records/quiet-hours.ts'
import { fieldsOf, refuse, reply, text, type Sandbox } from '../requests.ts'
import { state } from '../state.ts'

interface Device {
  user_id: number
  token: string
}

/**
 * Tokens are unique in devices, because registering removes an older entry first. One person may
 * have several devices.
 */
export const devicesOf = state(() => ({
  devices: [] as Device[],
  /** where a notification on a phone leads, by the token that it carries */
  pushed: new Map<string, string>(),
}))

/** A switch goes over the wire as "1" or "0". */
const switches = (person: Person) =>
  Object.fromEntries(
    Object.entries(settingsOf(person)).map(([name, value]) => [
      name,
      typeof value === 'boolean' ? String(Number(value)) : value,
    ]),
  )

const pausesOf = ({ pauses }: Person) =>
  Object.fromEntries(Object.entries(pauses).map(([day, span]) => [day, spanRecord(span)]))
/**
 * Takes 00:00 to 23:59 with two digits each, so '7:30' and '24:00' both fail.
 */
const isTime = (time: unknown) => typeof time === 'string' && /^([01]\d|2[0-3]):[0-5]\d$/.test(time)

/** What somebody wants to be told, and where. */
export default new Hono<Sandbox>()
  .post('/users/:user/devices', async (c) => {
    const { id } = owner(c)
    const token = text((await fieldsOf(c))['token'])
    if (!token) refuse(400, 'Das Gerät hat keinen Schlüssel für Mitteilungen.')
    const known = devicesOf(c.var.platform)
    // Dropping the old entry moves a device to whoever registered it last, so a shared phone no
    // longer counts for the person before.
    known.devices = [...known.devices.filter((device) => device.token !== token), { user_id: id, token }]
    return c.json(reply(null))
  })
  .post('/users/:user/push-test', (c) => {
    const { platform } = c.var
    const { id } = owner(c)
    // Without a registered device the test is refused, instead of reporting a success that no
    // phone would show.
    if (!devicesOf(platform).devices.some(({ user_id }) => user_id === id))
      refuse(422, 'Kein Gerät empfängt hier Mitteilungen.')
    platform.deliver(`user.${id}`, 'notification', {
      type: 'push.test',
      notification: { name: 'push.test', title: 'Kivo', body: 'Mitteilungen kommen an.', uri: '/' },
    })
    return c.json(reply(null))
  })
  .get('/push/push-details', (c) => {
    const { cache_token = '', device_token } = c.req.query()
    const { devices, pushed } = devicesOf(c.var.platform)
    const device = devices.find(({ token }) => token === device_token)
    const uri = pushed.get(cache_token)
    // Both have to be known: the device tells whose notification it is, the cache token where it
    // leads.
    if (!device || !uri) refuse(404, 'Diese Mitteilung gibt es nicht mehr.')
    return c.json(reply({ user_id: device.user_id, uri }))
  })
  .get('/users/:user/settings', (c) => c.json(reply(switches(owner(c)))))
  .put('/users/:user/settings', async (c) => {
    const person = owner(c)
    // The sent fields are merged in, so settings that the request leaves out keep their values.
    Object.assign(person.properties, await fieldsOf(c))
    return c.json(reply(switches(person)))
  })
  .get('/users/:user/settings/pause-notifications', (c) => c.json(reply(pausesOf(owner(c)))))
  .put('/users/:user/settings/pause-notifications', async (c) => {
    const person = owner(c)
    // Object() turns a missing 'days' into an empty object, so such a request changes nothing and
    // gets the present pauses back. Days that aren't named stay as they are.
    for (const [day, span] of Object.entries(Object((await fieldsOf(c))['days']) as Record<string, Span>)) {
      const { start_time, end_time } = span
      if (!WEEKDAYS.includes(day) || !isTime(start_time) || !isTime(end_time))
        refuse(422, 'Diese Ruhezeit gibt es nicht.')
      person.pauses[day] = { start_time, end_time }
    }
    return c.json(reply(pausesOf(person)))
  })
  .delete('/users/:user/settings/pause-notifications', (c) => {
    const person = owner(c)
    // The days may come as a repeated 'unmute_days' or with brackets in the name, and both
    // spellings are joined. Deleting a day that has no pause does nothing.
    const days = [...(c.req.queries('unmute_days') ?? []), ...(c.req.queries('unmute_days[]') ?? [])]
    for (const day of days) delete person.pauses[day]
    return c.json(reply(pausesOf(person)))
  })
