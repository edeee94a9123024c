import { UsersApi } from '@/api/UsersApi'
import { errorReporter } from '@/core/notices/errorReporter'
import { currentRoute } from '@/core/routing/navigation'
import { channels } from '@/models/chat/channels'
import { fetchMessagesByDate } from '@/models/chat/chats'
import { me_id } from '@/models/people/me'
import { moment } from '@/models/records/records'
import { getActivitySummary } from '../session/activitySummary'
import { isOnScreen } from './newMessage'

/** Fetches what was sent while the line was broken: counters, the first chats of the list, the messages of the open one. */
export async function catchUp(): Promise<void> {
  const id = me_id.value
  if (!id) return
  try {
    const asked = moment()
    const { network } = await UsersApi.getChannelsChatPaginatedSearch(id, 1, '')
    channels.insertOrUpdate((await network).data, asked)
    await getActivitySummary()
  } catch (failure) {
    errorReporter.throwError(failure)
  }
  const open = channels.find(Number(currentRoute()?.params.id))
  if (open?.chat_id && isOnScreen(open.id))
    await fetchMessagesByDate({ chatId: open.chat_id, channelId: open.id, currentUserId: id })
}
