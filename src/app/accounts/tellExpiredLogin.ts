import type { Router } from 'vue-router'
import { notice } from '@/core/notices/notices'
import { allTexts, t } from '@/core/text/texts'
import { endingKey } from '@/store/session/windows'

/** Says on the sign-in page why one is there, when the platform has ended the sign-in. */
export async function tellExpiredLogin(router: Router): Promise<void> {
  if (!sessionStorage.getItem(endingKey)) return
  sessionStorage.removeItem(endingKey)
  await Promise.all([router.isReady(), allTexts()])
  notice({ type: 'warn', text: t('ui.notifications.login_expired') })
}
