import { UsersApi } from '@/api/UsersApi'
import { confirmModal } from '@/core/notices/confirmModal'
import { textsOf } from '@/core/text/texts'

/** Hides all that somebody writes from the user, who is asked first. Answers whether it was done. */
export async function blockPerson(id: number): Promise<boolean> {
  const { t } = textsOf('content_moderation.block_user')
  const isSure = await confirmModal({
    title: t('block_user'),
    text: t('modal.description'),
    okTitle: t('modal.submit'),
    cancelTitle: t('modal.cancel'),
  })
  if (isSure) await UsersApi.deleteUserSoft(id)
  return isSure
}
