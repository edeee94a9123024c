import { confirmModal } from '@/core/notices/confirmModal'
import { notice } from '@/core/notices/notices'
import { tellOnce } from '@/core/notices/tellOnce'
import { t } from '@/core/text/texts'
import { sameInAnyOrder } from '@/core/utils/data'
import { join } from '@/core/utils/join'
import { noteTold } from './messages'
import { CalledOff, isRequestError } from './requestError'

interface Present<Data> {
  data: Data
  /** who has changed it last, where the platform tells */
  by?: string | null
  /** how it reads now, where words can say it */
  text?: string | null
}

export interface Change<Data, Reply> {
  /** the record as the user saw it when he began */
  before: Data
  written: Data
  /** the record as the platform has it now; nothing when somebody has deleted it */
  read: () => Promise<Present<Data> | undefined>
  write: (data: Data) => Promise<Reply>
}

/** Without a connection he hears that nothing was saved, though it is the look before that has failed. */
function tellUnsaved(failure: unknown): never {
  if (isRequestError(failure) && !failure.response && !(failure instanceof CalledOff)) {
    tellOnce(t('ui.connection_lost.not_saved'))
    noteTold(failure)
  }
  throw failure
}

function askWhetherToReplace({ by, text }: Present<unknown>): Promise<boolean> {
  const question = t('ui.meanwhile.question')
  return confirmModal({
    title: by ? t('ui.meanwhile.changed_by', { name: by }) : t('ui.meanwhile.changed'),
    ...(text ? { text, warning: question } : { text: question }),
    okTitle: t('ui.meanwhile.replace'),
    cancelTitle: t('global.cancel'),
  })
}

/**
 * Stores what somebody has changed of a record that others change too. What they have changed since he began stays. He is
 * asked where both have changed the same. Nothing comes of what he, or a deletion, has stopped: his form stays as it is.
 */
export async function saveChange<Data, Reply>({
  before,
  written,
  read,
  write,
}: Change<Data, Reply>): Promise<Reply | undefined> {
  const now = await read().catch(tellUnsaved)
  if (!now) return void notice({ type: 'error', text: t('ui.meanwhile.deleted') })
  const { data, isDisputed } = join(written, before, now.data)
  return !isDisputed || (await askWhetherToReplace(now)) ? write(data) : undefined
}

/**
 * Whether things are still as the user saw them when he decided to publish, delete or confirm. If not, `show` brings the
 * present ones to the screen, and he decides again.
 */
export async function isAsShown<Seen>(
  seen: Seen,
  read: () => Promise<Seen>,
  show: (now: Seen) => unknown = () => {},
): Promise<boolean> {
  const now = await read()
  if (sameInAnyOrder(now, seen)) return true
  await show(now)
  notice({ type: 'warn', text: t('ui.meanwhile.look_again') })
  return false
}
