import type { Dayjs } from 'dayjs'
import { defineStore } from 'pinia'
import { ref, shallowRef } from 'vue'
import { MonitorPublicApi } from '@/api/MonitorPublicApi'
import type { MonitorPart, SubstitutionPart } from '@/api/replies/monitor'
import { authorize } from '@/core/http/http'
import { textsOf } from '@/core/text/texts'
import { times } from '@/models/timetable/times'

const { t } = textsOf('monitor.loading_text')
const patience = 300_000

/** The display in a school's hall. */
export const useMonitorStore = defineStore('monitor', () => {
  /** the days that the substitutions can be shown for */
  const dates = shallowRef<readonly Dayjs[]>([])
  const selectedDate = ref(0)
  const loadingBarTime = ref(0)
  const loadingId = ref<string | null>(null)
  const loadingText = ref('')
  const parts = shallowRef<readonly MonitorPart[]>([])
  const monitor = shallowRef<{ options: object; css_class: string; style: string }>({
    options: { has_brand: null, has_loading: true, has_daily_comment: true, has_time: true },
    css_class: 'd-flex flex-row ',
    style: '',
  })
  /** "1080-1920", height before width */
  const windowSize = ref<string | null>(null)

  const saveMonitorAuthToken = (token: string) => authorize(token)

  async function fetchMonitorData(): Promise<readonly MonitorPart[]> {
    loadingText.value = t('basic_data')
    const day = new URLSearchParams(location.search).get('begins_at')
    const { data } = await MonitorPublicApi.getMonitorSingle({
      params: { ...(day && { substitution_date: day }), new_version: 1 },
      timeout: patience,
    })
    loadingText.value = t('basic_data_processed')
    monitor.value = { options: {}, css_class: data.layout.css_classes, style: data.layout.style }
    loadingText.value = t('lessons_processed')
    parts.value = data.parts
    const plan = data.parts.find((part): part is SubstitutionPart => ['TEACHERS', 'GRADES'].includes(part.type))
    if (plan?.data?.times) times.insertOrUpdate(plan.data.times)
    return data.parts
  }

  return {
    dates,
    selectedDate,
    loadingBarTime,
    loadingId,
    loadingText,
    parts,
    monitor,
    windowSize,
    saveMonitorAuthToken,
    fetchMonitorData,
  }
})
