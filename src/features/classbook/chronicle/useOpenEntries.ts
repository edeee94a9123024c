/*
 * Asks for a single row of the open lessons and keeps the total from the reply's meta data.
 */
import { ref } from 'vue'
import { ifPossible } from '@/core/http/attempt'
import { send } from '@/core/http/http'
import { settings } from '@/core/settings/settings'
import { inRounds } from '@/models/records/inRounds'

/** How many lessons lack something, whatever the list is narrowed to. */
export function useOpenEntries(url: () => string) {
  const count = ref<number>()
  const ask = async () => {
    const asked = url()
    const params = { limit: 1, is_open: '1', page: 0 }
    const reply = await ifPossible(() => send({ url: asked, params, timeout: settings.classbookTimeout }))
    // A reply that comes after the address has changed is dropped; without a reply the old count
    // stays.
    if (reply && asked === url()) count.value = (reply.meta as { total?: number }).total
  }
  return { count, recount: inRounds(ask) }
}
