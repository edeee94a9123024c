import type { UserReply } from '@/api/replies/people'
import { UsersApi } from '@/api/UsersApi'
import type { Reply } from '@/core/http/http'
import { switchLocale } from '@/core/text/switchLocale'
import { me, me_id } from './me'
import { users, type User } from './users'

/** Stores the user of a reply, and answers with what came. */
async function keep(request: Promise<Reply<UserReply>>): Promise<UserReply> {
  const { data } = await request
  users.insertOrUpdate(data)
  return data
}

/** Nobody waits for it: what changed is already stored, and the rest comes with the next visit. */
function reloadMe(): void {
  UsersApi.getSelfUser()
    .then(({ network }) => keep(network))
    .catch(() => {})
}

export const changePassword = (password_current: string, password: string, userId: number) =>
  keep(UsersApi.putUpdatePassword(userId, { password_current, password }))

export const changeName = (
  { firstname, lastname, title }: Pick<User, 'firstname' | 'lastname' | 'title'>,
  id: number,
) => keep(UsersApi.putUpdateName(id, { firstname, lastname, title }))

export const changeEmail = ({ email, password_current }: { email: string; password_current: string }, userId: number) =>
  keep(UsersApi.putUpdateEmail(userId, { email, password_current }))

export const changePhone = (phone: string, userId: number) => keep(UsersApi.putSingleUser(userId, { phone }))

export const changeUsername = (
  { username, password_current }: { username: string; password_current: string },
  userId: number,
) => keep(UsersApi.putUpdateUsername(userId, { username, password_current }))

export const changeGrade = ({ grade }: { grade: string | number }, userId: number) =>
  keep(UsersApi.putTtGrade(userId, { grade }))

export const setShortCut = (userId: number, shortcut: string) => keep(UsersApi.putShortcut(userId, { shortcut }))

export const getAvailableShortcuts = async (userId: number) => (await UsersApi.getAvailableShortcut(userId)).data

export const getAvailableGrades = async (userId: number) => (await UsersApi.getTtAvailableGrades(userId)).data

export async function getUserProfile(userId: number): Promise<UserReply | undefined> {
  return userId === 0 ? undefined : keep(UsersApi.getSingleUser(userId))
}

export const resetTimetable = (userId: number) => UsersApi.postTtCoursesReset(userId)

/** The application speaks the new language when the user is the one who is signed in. */
export async function setLanguage(userId: number, locale: string): Promise<UserReply> {
  const user = await keep(UsersApi.putUpdateLocale(userId, { locale }))
  if (userId === me_id.value) {
    await switchLocale(locale)
    reloadMe()
  }
  return user
}

/** The platform answers with all settings, not only with those that were sent. */
async function saveSettings(userId: number, settings: object, showMessages: boolean): Promise<void> {
  const { data } = await UsersApi.putSettings(userId, { ...settings }, { showMessages })
  users.update(userId, { properties: data })
}

export async function updateProps(settings: object, showMessages = false): Promise<void> {
  if (me_id.value) await saveSettings(me_id.value, settings, showMessages)
}

export async function userUserPropsById(userId?: number | null, settings?: object | null): Promise<void> {
  if (userId && settings) await saveSettings(userId, settings, false)
}

export async function undoExpire(userId: number): Promise<Reply<UserReply>> {
  const reply = await UsersApi.postUndoExpire(userId)
  users.insertOrUpdate(reply.data)
  return reply
}

/** The e-mail address gets the confirmation. */
export const deleteAccount = ({ email, password }: { email: string; password: string }, userId = Number(me_id.value)) =>
  keep(UsersApi.postUserDeletionRequest(userId, { deletion_email: email, password }))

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

export const addChild = (child: Child) => keep(UsersApi.postAssignChildAsObject(Number(me_id.value), child))

export async function editChild(child: Child): Promise<void> {
  await keep(UsersApi.putAssignChild(Number(me_id.value), child))
}

export const deleteChild = (childId: number, parentId: number) =>
  keep(UsersApi.postRemoveChild(parentId, { id: childId }))

export async function deleteParent(parentId: number, userId: number): Promise<UserReply> {
  const user = await keep(UsersApi.postRemoveParent(userId, { id: parentId }))
  reloadMe()
  return user
}

/** The user comes with a new code, by which a parent can link him. */
export const generateParentCode = (userId: number) => keep(UsersApi.postRequestCodeChild(userId))

const patience = 30

/** For what opens before the signed-in user is known. Gives up after three seconds. */
export async function waitForUserFetch(): Promise<User | null> {
  for (let checks = 0; checks < patience && !me.value; checks++)
    await new Promise((resolve) => setTimeout(resolve, 100))
  return me.value ?? null
}
