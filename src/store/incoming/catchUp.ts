import { ref } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import { errorReporter } from '@/core/notices/errorReporter'
import { currentRoute } from '@/core/routing/navigation'
import { channels, isOnScreen, refreshList } from '@/models/chat/channels'
import { fetchMessagesByDate } from '@/models/chat/chats'
import { message } from '@/models/chat/message'
import { me_id } from '@/models/people/me'
import { inRounds } from '@/models/records/inRounds'
import { moment } from '@/models/records/records'
import { getActivitySummary } from '../session/activitySummary'

/** Counts how often the platform was there again. A phone that has kept its network hears of that nowhere else. */
export const comebacks = ref(0)

/**
 * Fetches what was sent while nobody listened, before the first joining or while the line was broken: the first chats of
 * the list, counters, the messages of the open one.
 */
export const catchUp = inRounds(async () => {
  comebacks.value++
  const id = me_id.value
  if (!id) return
  await refreshList(id).then(getActivitySummary).catch(errorReporter.throwError)
  await refreshOpenChat().catch(errorReporter.throwError)
})

async function refreshOpenChat(): Promise<void> {
  const open = channels.find(Number(currentRoute()?.params.id))
  if (!open?.chat_id || !isOnScreen(open.id)) return
  await fetchMessagesByDate(open.chat_id, open.id)
  await refreshTargets(open.chat_id)
}

/** A vote or the end of a conference changes no message, so the newest are asked for again where they carry such. */
async function refreshTargets(chatId: number): Promise<void> {
  if (!message.where('chat_id', chatId).some(({ target_type }) => /^(survey|conference)/.test(target_type))) return
  const asked = moment()
  const { data } = await ChannelsApi.getChannelsByIdMessages(chatId, 1, { showMessages: false })
  message.insertOrUpdate(data, asked)
}
