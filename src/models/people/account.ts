import type { UserReply } from '@/api/replies/people'
import { UsersApi } from '@/api/UsersApi'
import { ifPossible } from '@/core/http/attempt'
import type { CallOptions, Reply } from '@/core/http/http'
import { switchLocale } from '@/core/text/switchLocale'
import { moment } from '@/models/records/records'
import { closedKey } from './hints'
import { me_id, rememberMe } from './me'
import { storeFamily, userParent, users, type User } from './users'

/** Stores what a reply says about a user, and answers with it. */
async function keep(userId: number, request: Promise<Reply<UserReply>>): Promise<UserReply> {
  const store = users.awaiting(userId)
  const { data } = await request
  store(data)
  await rememberMe(userId, data)
  return data
}

/** Nobody waits for it: what changed is already stored, and the rest comes with the next visit. */
export function reloadMe(): void {
  // a screen that closes as its user signs out asks for nobody
  if (!me_id.value) return
  const fresh = UsersApi.getSelfUser().then(({ network }) => network)
  keep(me_id.value, fresh).catch(() => {})
}

export const changePassword = (password_current: string, password: string, userId: number, options?: CallOptions) =>
  keep(userId, UsersApi.putUpdatePassword(userId, { password_current, password }, options))

export const changeName = (
  { firstname, lastname, title }: Pick<User, 'firstname' | 'lastname' | 'title'>,
  id: number,
) => keep(id, UsersApi.putUpdateName(id, { firstname, lastname, title }))

/** What somebody has to tell about himself before he can go on. */
export const completeProfile = (profile: Parameters<typeof UsersApi.putSetup>[1], id: number) =>
  keep(id, UsersApi.putSetup(id, profile))

export const changeEmail = ({ email, password_current }: { email: string; password_current: string }, userId: number) =>
  keep(userId, UsersApi.putUpdateEmail(userId, { email, password_current }))

export const changePhone = (phone: string, userId: number) => keep(userId, UsersApi.putSingleUser(userId, { phone }))

export const changeUsername = (
  { username, password_current }: { username: string; password_current: string },
  userId: number,
) => keep(userId, UsersApi.putUpdateUsername(userId, { username, password_current }))

export const changeGrade = ({ grade }: { grade: string | number }, userId: number) =>
  keep(userId, UsersApi.putTtGrade(userId, { grade }))

export const setShortCut = (userId: number, shortcut: number | null) =>
  keep(userId, UsersApi.putShortcut(userId, { shortcut }))

export const getAvailableShortcuts = async (userId: number) => (await UsersApi.getAvailableShortcut(userId)).data

export const getAvailableGrades = async (userId: number) => (await UsersApi.getTtAvailableGrades(userId)).data

export async function getUserProfile(userId: number): Promise<UserReply | undefined> {
  return userId === 0 ? undefined : keep(userId, UsersApi.getSingleUser(userId))
}

export async function getFamily(userId: number, options?: CallOptions): Promise<UserReply[]> {
  const asked = moment()
  const { data } = await UsersApi.getFamily(userId, options)
  storeFamily(userId, data, asked)
  return data
}

export const resetTimetable = (userId: number) => UsersApi.postTtCoursesReset(userId)

/** The application speaks the new language when the user is the one who is signed in. */
export async function setLanguage(userId: number, locale: string): Promise<UserReply> {
  const user = await keep(userId, UsersApi.putUpdateLocale(userId, { locale }))
  if (userId === me_id.value) {
    await switchLocale(locale)
    reloadMe()
  }
  return user
}

/** Stores settings of a user. The platform answers with all of them, not only with those that were sent. */
export async function userUserPropsById(userId: number, settings: Record<string, unknown>): Promise<void> {
  const store = users.awaiting(userId)
  const { data } = await UsersApi.putSettings(userId, settings, { showMessages: false })
  if (!users.find(userId)) return
  store({ id: userId, properties: data })
  await rememberMe(userId, { properties: users.find(userId)?.properties })
}

/** Stores settings of the signed-in user, if there is one. */
export async function updateProps(settings: Record<string, unknown>): Promise<void> {
  if (me_id.value) await userUserPropsById(me_id.value, settings)
}

/** Keeps a hint away from the user for good. Without an answer it comes back with the next visit. */
export const closeHint = (hint: string) => ifPossible(() => updateProps({ [closedKey(hint)]: true }))

export async function undoExpire(userId: number): Promise<Reply<UserReply>> {
  const reply = await UsersApi.postUndoExpire(userId)
  users.insertOrUpdate(reply.data)
  await rememberMe(userId, reply.data)
  return reply
}

/** The e-mail address, if there is one, hears how it goes on. */
export const deleteAccount = (
  { email, password }: { email: string | null; password: string },
  userId = Number(me_id.value),
) => keep(userId, UsersApi.postUserDeletionRequest(userId, { deletion_email: email, password }))

export async function cancelAccountDeletion(userId = Number(me_id.value)) {
  const { data } = await UsersApi.putRejectUserDeletionRequest(userId)
  const { deletion_request_submitted, deletion_request_approved } = data
  const { meta } = users.find(userId) ?? users.make()
  users.update(userId, { meta: { ...meta, deletion_request_submitted, deletion_request_approved } })
  reloadMe()
  return data
}

/** Families come whole, with the signed-in user among them. */
export async function connectChild(parentId: number, childId: number, relation: string): Promise<void> {
  const { data } = await UsersApi.postAssignChild(parentId, { id: childId })
  await UsersApi.putAssignChild(parentId, { ...data, family_relation: { value: relation } })
  users.insertOrUpdate(data)
}

type Child = Partial<UserReply> & { family_relation?: { value: string } | null }

export async function addChild(child: Child): Promise<UserReply> {
  const { data } = await UsersApi.postAssignChildAsObject(Number(me_id.value), child)
  users.insertOrUpdate(data)
  return data
}

export async function editChild(child: Child): Promise<void> {
  users.insertOrUpdate((await UsersApi.putAssignChild(Number(me_id.value), child)).data)
}

/** Stores a reply after which two people are no family any more. */
async function part(childId: number, parentId: number, request: Promise<Reply<UserReply>>): Promise<UserReply> {
  const { data } = await request
  users.insertOrUpdate(data)
  userParent.delete(userParent.keyOf({ user_id: childId, parent_id: parentId }))
  return data
}

/** @public */
export const deleteChild = (childId: number, parentId: number) =>
  part(childId, parentId, UsersApi.postRemoveChild(parentId, { id: childId }))

export async function deleteParent(parentId: number, userId: number): Promise<UserReply> {
  const user = await part(userId, parentId, UsersApi.postRemoveParent(userId, { id: parentId }))
  reloadMe()
  return user
}

/** The user comes with a new code, by which a parent can link him. His own one, to register with, stays as it is. */
export async function generateParentCode(userId: number): Promise<string> {
  const store = users.awaiting(userId)
  const { data } = await UsersApi.postRequestCodeChild(userId)
  const { code, ...user } = data
  store(data.id === userId ? user : data)
  return code ?? ''
}
