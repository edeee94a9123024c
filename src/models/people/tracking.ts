/*
 * Sends the user's choices about counting to the platform and takes over the user that comes back,
 * first into the users table, then into `me`. It also gives the analytics the functions with which
 * to look up people and schools.
 */
import { UsersApi } from '@/api/UsersApi'
import { analytics } from '@/native/analytics/analytics'
import { tracked } from '@/native/analytics/trackedPeople'
import { me, me_id, rememberMe } from './me'
import { schools } from './schools'
import { users } from './users'

const silent = { showMessages: false }

/** Tells the platform whether the user lets us count what he does. What it answers holds. */
export async function isTrackable(is_trackable: boolean) {
  const reply = await UsersApi.putChangeStatistic(Number(me_id.value), { is_trackable }, silent)
  users.insertOrUpdate(reply.data)
  await rememberMe(reply.data.id, reply.data)
  // Comes after `rememberMe`, so `me` is up to date before counting starts.
  if (reply.data.is_trackable) await analytics.startTracking(reply.data)
  else analytics.stopTracking()
  return reply
}

export async function setAnalyticsHashStatus(analytics_uses_hash: boolean) {
  const reply = await UsersApi.putSingleUser(Number(me_id.value), { analytics_uses_hash }, silent)
  users.insertOrUpdate(reply.data)
  await rememberMe(reply.data.id, reply.data)
  return reply
}

/** Tells the counting whom it counts. */
export function connectTracking(): void {
  // Functions, not values: each call reads who is signed in and stored at that moment.
  tracked.people = {
    me: () => me.value,
    ids: () => ({ signedIn: me_id.value, stored: users.all().map(({ id }) => id) }),
    schoolOf: ({ school_id }) => schools.find(school_id),
    setAnalyticsHashStatus,
  }
}
