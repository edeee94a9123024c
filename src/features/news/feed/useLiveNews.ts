import { onBeforeUnmount, type Ref } from 'vue'
import type { NewsStatistics } from '@/api/replies/news'
import { news, updateCachedStats, type News } from '@/models/news/news'
import { me_id } from '@/models/people/me'
import { useNewsUpdateListener } from './useNewsUpdateListener'

/** of the feed, as the platform cuts it */
const pageLength = 10
/** A reminder brings hundreds of confirmations within minutes, and each would rewrite a stored page. */
const pause = 1000

/** Keeps the readers and surveys of the shown news up to date, and the stored copy of the feed with them. */
export function useLiveNews(items: Readonly<Ref<readonly News[]>>): void {
  const unsaved = new Map<number, NewsStatistics>()
  let timer: ReturnType<typeof setTimeout> | undefined

  function save() {
    timer = undefined
    for (const [news_id, statistics] of unsaved) {
      const page = Math.floor(items.value.findIndex(({ id }) => id === news_id) / pageLength) + 1
      if (page && me_id.value) void updateCachedStats({ news_id, statistics }, me_id.value, page)
    }
    unsaved.clear()
  }
  onBeforeUnmount(() => {
    clearTimeout(timer)
    save()
  })

  useNewsUpdateListener({
    onConfirmed({ news_id, statistics }) {
      const item = items.value.find(({ id }) => id === news_id)
      if (!item?.id || !statistics) return
      news.update(item.id, { meta: { ...item.meta, statistics } })
      unsaved.set(item.id, statistics)
      timer ??= setTimeout(save, pause)
    },
    onSurvey: (survey) => news.update(({ survey: held }) => Boolean(held && held.uuid === survey.uuid), { survey }),
  })
}
