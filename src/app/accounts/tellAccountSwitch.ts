import type { Router } from 'vue-router'
import { notice } from '@/core/notices/notices'
import { changeQuery } from '@/core/routing/changeQuery'
import { t } from '@/core/text/texts'
import { mySchool } from '@/models/people/me'
import { userArrives } from '@/store/session/userArrives'

const key = 'switchedAccounts'
// the way to the first screen may lose the query
const switched = new URLSearchParams(location.search).has(key)

/** Says at which school one is now, after the page was loaded as another account. */
export async function tellAccountSwitch(router: Router): Promise<void> {
  if (!switched) return
  await router.isReady()
  await userArrives()
  const title = t('ui.notifications.switched_accounts.title')
  if (mySchool.value) notice({ type: 'info', title, text: mySchool.value.name, duration: 5000, group: 'update' })
  await changeQuery(router, { [key]: undefined })
}
