import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import type { SchoolReply, UserMeta, UserReply } from '@/api/replies/people'
import type { Account } from '@/core/http/accounts'
import { errorReporter } from '@/core/notices/errorReporter'
import { notice } from '@/core/notices/notices'
import { loadPage } from '@/core/routing/loadPage'
import { addressOf, currentRoute, goTo } from '@/core/routing/navigation'
import { settings } from '@/core/settings/settings'
import { t } from '@/core/text/texts'
import { sleep } from '@/core/utils/sleep'
import { me, me_id } from '@/models/people/me'
import { analytics } from '@/native/analytics/analytics'
import { forgetDrafts } from '../drafts'
import { allSent, keepUnsent } from '../unsent'
import { useKeepAliveStore } from './keepAlive'
import { storedUuid, useRootStore } from './root'
import { useSchoolBrandingStore } from './schoolBranding'
import { deleteAllCaches, endSignIn, forgetVisits, logoutClearCache, retireToken, settleTexts } from './signOut'
import { tellWindows, type EndedBy } from './windows'

/** An account that is signed in on this browser. */
export interface StoredUser {
  id: number
  uuid: string
  authToken: string | null
  firstname: string
  lastname: string
  type: string
  school?: SchoolReply | null
  meta: UserMeta
  childs: UserReply[]
}

type Stored = Record<string, StoredUser>

const key = 'multiple_users'
/** where one chooses between the accounts */
const choice = '/users-select'

function read(text: string | null): Stored {
  try {
    return (JSON.parse(text ?? '{}') as Stored | null) ?? {}
  } catch {
    return {} // whoever is signed in gets stored again
  }
}

/** The accounts between which this browser can switch. */
export const useMultiUsersStore = defineStore('multiUsers', () => {
  /** by the user's id, so the lowest id comes first */
  const storedUsers = ref(read(localStorage.getItem(key)))
  /** Somebody adds an account: the sign-in pages are open to him. */
  const useNewLogin = ref(false)

  const all = () => Object.values(storedUsers.value)
  const adminUser = computed(() => all().find(({ school }) => school?.slink === settings.operatorSchoolSlink))
  const adminAuthToken = computed(() => adminUser.value?.authToken)
  /** The account of this page. Another tab may have gone on as somebody else. */
  function currentStoredUser() {
    const active = me.value?.uuid ?? storedUuid()
    return all().find(({ uuid }) => uuid === active)
  }

  function persist(next: Stored) {
    storedUsers.value = next
    // one account alone needs no list
    if (all().length < 2) localStorage.removeItem(key)
    else localStorage.setItem(key, JSON.stringify(next))
  }
  // without this, the next save of this page would undo what another one has added or removed
  window.addEventListener('storage', (event) => {
    if (event.key !== key) return
    const active = currentStoredUser()
    storedUsers.value = event.newValue ? read(event.newValue) : active ? { [active.id]: active } : {}
  })

  function store({ user, authToken }: { user: UserReply; authToken: string | null }) {
    const { id, firstname, lastname, school, meta, type } = user
    const childs = storedUsers.value[id]?.childs ?? []
    const account = { id, firstname, lastname, school, meta, type, authToken, uuid: user.uuid ?? '', childs }
    persist({ ...storedUsers.value, [id]: account })
  }

  function saveFamily({ childs, userId }: { childs: UserReply[]; userId: number }) {
    const account = storedUsers.value[userId]
    if (account) persist({ ...storedUsers.value, [userId]: { ...account, childs } })
  }

  const forget = (uuid: string) =>
    persist(Object.fromEntries(Object.entries(storedUsers.value).filter(([, account]) => account.uuid !== uuid)))

  /** Stores the account of a record, with the token it was fetched with, and goes on as this user if he is new. */
  async function saveUser(user: UserReply, authToken: string | null) {
    validateNewUser(user)
    if (!user.school) errorReporter.throwError('user-school-obj-is-undefined-in-multi_users')
    store({ user, authToken })
    if (!me.value || me.value.id === user.id) return
    analytics.addEvent('account-switch-user-added', { user_count: all().length })
    await selectUser({ userId: user.id })
  }

  /** Loads the page afresh as another account. `path` is one of the application. */
  async function selectUser({ userId, path }: { userId: number; path?: string }) {
    const account = storedUsers.value[userId]
    if (!account) return
    if (account.uuid === currentStoredUser()?.uuid) {
      if (path) await goTo(path)
      return
    }
    await allSent()
    keepUnsent(me_id.value)
    await goOnAs(account, path)
  }

  /** What a fresh page begins with. This one stays whose it is until it is gone. */
  function makeActive({ authToken, uuid }: Pick<StoredUser, 'authToken' | 'uuid'>) {
    localStorage.setItem('auth_token', authToken ?? '')
    localStorage.setItem('user_uuid', uuid)
  }

  async function goOnAs(account: StoredUser, path?: string) {
    makeActive(account)
    await deleteAllCaches()
    if (account.school) useSchoolBrandingStore().setBranding(account.school)
    // or the next page would take this browser for one that was closed
    useKeepAliveStore().setKeepAlivePing()

    const shown = currentRoute()?.path ?? '/'
    const page = shown.includes('timetable') ? '/timetable' : shown
    const address = new URL(addressOf(path ?? page), location.origin)
    address.searchParams.set('switchedAccounts', 'true')
    address.hash ||= location.hash
    loadPage(address.href, { replace: Boolean(path) && address.pathname === page })
  }

  async function removeAndLogoutUser(account: Account, by: EndedBy = 'user') {
    if (account.id === me_id.value) await allSent()
    try {
      await endSignIn(by === 'user' ? account.uuid : null, { actingAs: account, showMessages: false })
    } catch (failure) {
      // refused for good, the HTTP client has removed it
      if (!all().some(({ uuid }) => uuid === account.uuid)) return
      throw failure
    }
    await removeUser(account, by)
  }

  /** Forgets an account. If it was the active one, another takes over, or the sign-in ends. */
  async function removeUser(account: Account = {}, by: EndedBy = 'user') {
    const active = currentStoredUser()
    if (!active) {
      const uuid = String(localStorage.getItem('user_uuid'))
      errorReporter.addBreadcrumb({ category: 'UUID localstorage', message: uuid, level: 'warning' })
      errorReporter.throwError('removeUser() failed to fetch currentStoredUser')
    }
    if (account.uuid) forget(account.uuid)
    const { authToken, owner } = useRootStore()
    if (account.id && account.id !== active?.id) {
      // what waits to be sent here is not his
      if (by === 'user') forgetDrafts(account.id)
      // another window had gone on as this one
      if (account.uuid === storedUuid() && owner) makeActive({ authToken, uuid: owner })
      tellWindows(account.uuid, { by })
      return deleteAllCaches()
    }
    retireToken()
    const [next] = all()
    // at once, or what is refused in another window of this account would end the sign-in of the next one too
    if (next) makeActive(next)
    await sleep(300)
    if (!next) return logoutClearCache({ by })
    settleTexts(me_id.value, by)
    forgetVisits()
    const left = goOnAs(next, choice)
    tellWindows(account.uuid, { by })
    await left
  }

  /** A student shares no browser with accounts of parents, unless it belongs to the platform's staff. */
  function validateNewUser({ type }: UserReply) {
    const parents = all().filter((account) => account.type === 'PARENT')
    if (type !== 'STUDENT' || adminAuthToken.value || !parents.length) return
    setTimeout(async () => {
      const outcomes = await Promise.allSettled(
        // they have not asked for it, and find their words again
        parents.map((parent) => removeAndLogoutUser(parent, 'platform')),
      )
      const names = parents.filter((_, index) => outcomes[index]?.status === 'fulfilled')
      const signedOut = names.map(({ meta }) => meta.displayname).join(', ')
      if (signedOut) notice({ type: 'error', text: t('global.multi_account.parent_signed_out', { names: signedOut }) })
    }, 100)
  }

  return {
    storedUsers,
    useNewLogin,
    adminUser,
    adminAuthToken,
    currentStoredUser,
    saveUser,
    saveFamily,
    selectUser,
    removeAndLogoutUser,
    removeUser,
  }
})
