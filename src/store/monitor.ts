/*
 * Fetches what a monitor displays and keeps it as parts and layout, while a text tells which step
 * has been reached. The token has to be saved before the fetch, which passes none itself. A failed
 * request rejects and leaves the former parts and layout in place.
 */
import { defineStore } from 'pinia'
import { ref, shallowRef } from 'vue'
import { MonitorPublicApi } from '@/api/MonitorPublicApi'
import type { MonitorPart, SubstitutionPart } from '@/api/replies/monitor'
import { authorize } from '@/core/http/http'
import { textsOf } from '@/core/text/texts'
import { same } from '@/core/utils/same'
import { times } from '@/models/timetable/times'

const { t } = textsOf('monitor.loading_text')
const patience = 300_000

/** The display in a school's hall. */
export const useMonitorStore = defineStore('monitor', () => {
  const loadingText = ref('')
  const parts = shallowRef<readonly MonitorPart[]>([])
  /** how the parts are laid out */
  const monitor = shallowRef({ css_class: 'd-flex flex-row', style: '' })

  const saveMonitorAuthToken = (token: string) => authorize(token)

  async function fetchMonitorData(): Promise<readonly MonitorPart[]> {
    loadingText.value = t('basic_data')
    // A date in the page's own address is passed on; without one the parameter is left out.
    const day = new URLSearchParams(location.search).get('begins_at')
    const { data } = await MonitorPublicApi.getMonitorSingle({
      params: { ...(day && { substitution_date: day }), new_version: 1 },
      timeout: patience,
    })
    loadingText.value = t('basic_data_processed')
    monitor.value = { css_class: data.layout.css_classes, style: data.layout.style }
    loadingText.value = t('lessons_processed')
    // what has not changed is not drawn again
    parts.value = data.parts.map((part, index) => {
      // Compared by position: a part that has moved to another index is taken as new, even if its
      // content is the same.
      const former = parts.value[index]
      return former && same(former, part) ? former : part
    })
    // The first plan of either kind supplies the lesson times; without one the `times` model stays
    // as it is.
    const plan = data.parts.find((part): part is SubstitutionPart => ['TEACHERS', 'GRADES'].includes(part.type))
    if (plan?.data?.times) times.insertOrUpdate(plan.data.times)
    return parts.value
  }

  return { loadingText, parts, monitor, saveMonitorAuthToken, fetchMonitorData }
})
