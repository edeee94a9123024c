import { confirmModal } from '@/core/notices/confirmModal'
import { t, textFor } from '@/core/text/texts'
import { me } from '@/models/people/me'
import { losesTexts } from '@/store/session/leaveAccount'

/** One press signs out, unless that costs what somebody has begun to write. */
export const agreesToSignOut = async (userId: number | null): Promise<boolean> =>
  !losesTexts(userId) ||
  confirmModal({
    title: textFor(`global.header.logout.modal.description.${me.value?.type}`),
    text: t('global.header.logout.modal.unsent'),
    okTitle: t('global.header.logout.modal.submit'),
    cancelTitle: t('global.header.logout.modal.cancel'),
  })
