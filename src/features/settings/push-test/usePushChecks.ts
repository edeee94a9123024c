/*
 * Gathers the usual causes of missing push messages into a list of rows, each with an outcome, its
 * words and a link to where it can be mended. The user's record, the muted channels and the push
 * token are fetched side by side, and the computed rows change as each answer arrives. From the
 * rows follows whether a test message can be tried at all.
 */
import { computed, ref } from 'vue'
import type { RouteLocationRaw } from 'vue-router'
import type { UserReply } from '@/api/replies/people'
import { UsersApi } from '@/api/UsersApi'
import { ifPossible } from '@/core/http/attempt'
import { useLoad } from '@/core/http/useLoad'
import { textsOf } from '@/core/text/texts'
import { getUserProfile } from '@/models/people/account'
import { isNative } from '@/native/bridge/shell'
import { useDeviceStore } from '@/store/device'
import { useRootStore } from '@/store/session/root'

/**
 * 'checking' and 'failed' hold a test back; 'warning' only points something out.
 */
export type Outcome = 'checking' | 'success' | 'warning' | 'failed'

export interface Check {
  /** in the report to the support */
  name: string
  /** of its row */
  mark: string
  outcome: Outcome
  title: string
  description: string
  /** where the cause can be mended */
  to: RouteLocationRaw
  /** The others belong to another kind of device. */
  isShown: boolean
  /** Only with an app can one change this, so it keeps nobody from a test. */
  blocksNothing?: boolean
}

/**
 * All four must be switched on. The settings are strings, so only '1' counts, and a single missing
 * one makes the row fail.
 */
const kinds = ['channels', 'news', 'timetables', 'calendar']
const hasAllKinds = ({ properties }: UserReply) =>
  kinds.every((kind) => properties?.[`users.notifications.${kind}.push`] === '1')

/**
 * A pause outweighs everything and fails. Otherwise null or an empty list written as '[]' means no
 * muted days, while a value such as '[1]' gives a warning.
 */
function quietTimes({ meta, properties }: UserReply): Outcome {
  if (meta.is_paused) return 'failed'
  const days = properties?.['users.notifications.muted.days']
  return days === null || days === '[]' ? 'success' : 'warning'
}

/** What most often keeps push messages away from somebody, looked at one by one. */
export function usePushChecks(userId: number) {
  const { t } = textsOf('settings.index.notifications.page.list.help')
  const { data: user, failed } = useLoad(
    () => userId,
    (id) => getUserProfile(id),
  )
  // Fetched apart from the record. The row turns to a warning once a list with at least one entry
  // is there; until then it reads as success.
  const { data: mutedChannels } = useLoad(
    () => userId,
    (id) => ifPossible(async () => (await UsersApi.getChannelsMuted(id)).data),
  )
  const device = useDeviceStore()
  // Starts as false, so the token's row reads as failed until savePushToken has answered with
  // true.
  const canBeReached = ref(false)
  void useRootStore()
    .savePushToken()
    .then((isSaved) => (canBeReached.value = isSaved))

  const article = (id: string) => ({ name: 'help-article-details', query: { category: '0', article: id } })
  const setting = (name: string) => ({ name, params: { id: userId } })

  /** What is read from the user's record. Without it nobody can say. */
  function ofUser(check: 'settings' | 'no_disturb' | 'channels', look: (user: UserReply) => Outcome) {
    // Tells loading from failure: while the record is on its way the row is checking, and once
    // loading has failed each row built here fails with the same sentence.
    if (!user.value)
      return failed.value
        ? { outcome: 'failed' as const, description: t('fetching_user_failed') }
        : { outcome: 'checking' as const, description: t(`tests.${check}.checking`) }
    const outcome = look(user.value)
    // The texts end differently from the outcomes: 'success' for no_disturb reads
    // tests.no_disturb.successful. The key is put together at run time, so the cast names one
    // known key on behalf of them all.
    const words = { checking: 'checking', success: 'successful', warning: 'warning', failed: 'failing' }[outcome]
    return { outcome, description: t(`tests.${check}.${words}` as 'tests.settings.failing') }
  }

  // No answer stored yet is a warning and blocks nothing; any stored answer other than ACCEPTED
  // fails.
  function consent() {
    if (!device.consent) return { outcome: 'warning' as const, description: t('tests.native.warning') }
    return device.consent === 'ACCEPTED'
      ? { outcome: 'success' as const, description: t('tests.native.successful') }
      : { outcome: 'failed' as const, description: t('tests.native.failing') }
  }

  // The result depends on the device alone, yet it waits for the record, so that this row settles
  // together with those read from it.
  function installation() {
    if (!user.value && !failed.value) return { outcome: 'checking' as const, description: t('tests.browser.checking') }
    return isNative()
      ? { outcome: 'success' as const, description: t('tests.browser.successful') }
      : { outcome: 'failed' as const, description: t('tests.browser.failing') }
  }

  // The spread calls supply outcome and description, the two fields that vary with the state; the
  // rest of a row is fixed.
  const checks = computed((): Check[] => [
    {
      name: 'isNotOnBrowserState',
      mark: 'browser-settings',
      title: t('tests.browser.title'),
      to: article(t('tests.browser.articleId')),
      isShown: !isNative(),
      blocksNothing: true,
      ...installation(),
    },
    {
      name: 'notificationSettingsState',
      mark: 'notification-settings',
      title: t('tests.settings.title'),
      to: setting('settings-notifications-general'),
      isShown: true,
      ...ofUser('settings', (record) => (hasAllKinds(record) ? 'success' : 'failed')),
    },
    {
      name: 'doNotDisturbState',
      mark: 'do-not-disturb',
      title: t('tests.no_disturb.title'),
      to: setting('settings-mute-notifications'),
      isShown: true,
      ...ofUser('no_disturb', quietTimes),
    },
    {
      name: 'mutedChannelsState',
      mark: 'muted-channel',
      title: t('tests.channels.title'),
      to: { name: 'channels-type', query: { channels: 'muted', entity: 'groups' } },
      isShown: true,
      ...ofUser('channels', () => (mutedChannels.value?.length ? 'warning' : 'success')),
    },
    {
      name: 'nativeConsentState',
      mark: 'push-consent',
      title: t('tests.native.title'),
      to: article(t('tests.native.articleId')),
      isShown: isNative(),
      ...consent(),
    },
    {
      name: 'hasFirebaseState',
      mark: 'firebase-token',
      title: t('tests.firebase.title'),
      to: article(t('tests.firebase.articleId')),
      isShown: isNative(),
      outcome: canBeReached.value ? 'success' : 'failed',
      description: t(canBeReached.value ? 'tests.firebase.successful' : 'tests.firebase.failing'),
    },
  ])
  // One row is enough to block. In a browser the installation row fails but is passed over through
  // blocksNothing, whereas a failed settings row blocks. Whether a row is shown plays no part
  // here.
  const isBlocked = computed(() =>
    checks.value.some(({ outcome, blocksNothing }) => !blocksNothing && ['checking', 'failed'].includes(outcome)),
  )
  return { checks, isBlocked }
}
