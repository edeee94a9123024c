import { computed, shallowRef } from 'vue'
import { UsersApi } from '@/api/UsersApi'
import { attempt } from '@/core/http/attempt'
import { userUserPropsById } from '@/models/people/account'
import { users } from '@/models/people/users'
import { inRounds } from '@/models/records/inRounds'

export const notificationKinds = [
  'news.push',
  'timetables.push',
  'channels.push',
  'calendar.push',
  'news.email',
] as const
export type NotificationKind = (typeof notificationKinds)[number]
type Switches = Record<NotificationKind, boolean>

const keyOf = (kind: NotificationKind) => `users.notifications.${kind}`

/** Screens of a kind that is switched off say so, until somebody closes the hint. */
function renewHints(switches: Switches): void {
  for (const kind of notificationKinds) {
    const flag = `${keyOf(kind)}.show.muted.hint`
    if (switches[kind]) localStorage.removeItem(flag)
    else localStorage.setItem(flag, 'true')
  }
}

/** What somebody wants to hear of. A change shows at once, and goes back when the platform refuses it. */
export function useNotificationSwitches(userId: () => number) {
  /** what is still on its way */
  const chosen = shallowRef<Partial<Switches>>({})
  const switches = computed(() => {
    const properties = users.find(userId())?.properties
    const stored = notificationKinds.map((kind) => [kind, properties?.[keyOf(kind)] === true])
    return { ...(Object.fromEntries(stored) as Switches), ...chosen.value }
  })

  // all go out together, so a save that overtakes another would undo it
  const save = inRounds(async () => {
    const sent = chosen.value
    await attempt(async () => {
      // on another phone he may have changed the others since they came
      const { data: properties } = await UsersApi.getSettings(userId())
      users.insertOrUpdate({ id: userId(), properties })
      const all = switches.value
      const body = Object.fromEntries(notificationKinds.map((kind) => [keyOf(kind), all[kind] ? '1' : '0']))
      await userUserPropsById(userId(), body)
      renewHints(all)
    })
    if (chosen.value === sent) chosen.value = {}
  })
  function change(kind: NotificationKind, on: boolean) {
    chosen.value = { ...chosen.value, [kind]: on }
    return save()
  }
  return { switches, change }
}
