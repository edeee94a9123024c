import { UsersApi } from '@/api/UsersApi'
import { confirmModal } from '@/core/notices/confirmModal'
import { textsOf } from '@/core/text/texts'
import { can } from '@/core/utils/can'
import { message } from '@/models/chat/message'
import { news } from '@/models/news/news'
import { me } from '@/models/people/me'
import { deleteAllCaches } from '@/store/session/signOut'

/**
 * Hides all that somebody writes from the user, who is asked first. Answers whether it was done. The platform deletes the
 * account when somebody asks who administers accounts, so he is told that.
 */
export async function blockPerson(id: number): Promise<boolean> {
  const { t } = textsOf('content_moderation.block_user')
  const deletes = can('manage-users', me.value)
  const isSure = await confirmModal({
    title: t('block_user'),
    text: deletes ? t('modal.deletes') : t('modal.description'),
    okTitle: t('modal.submit'),
    cancelTitle: t('modal.cancel'),
    okVariant: deletes ? 'danger' : 'primary',
  })
  if (!isSure) return false
  await UsersApi.deleteUserSoft(id)
  // what is loaded of his goes at once
  message.delete(({ user_id }) => user_id === id)
  news.delete(({ user }) => user?.id === id)
  // the next start would show it again, until the platform answers
  await deleteAllCaches()
  return true
}
