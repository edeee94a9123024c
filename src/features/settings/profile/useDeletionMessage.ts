/*
 * Carries a user's wish to have the account deleted into a chat with a contact person. After a
 * confirmation it starts or fetches the conversation, stores its channel and sends the prepared
 * text, as a message or as a knock depending on the channel. Then it opens the chat. Where sending
 * is impossible, an error notice says so.
 */
import type { Ref } from 'vue'
import { useRouter } from 'vue-router'
import { ChannelsApi } from '@/api/ChannelsApi'
import { useTask } from '@/core/http/useTask'
import { confirmModal } from '@/core/notices/confirmModal'
import { notice } from '@/core/notices/notices'
import { t as text, textsOf } from '@/core/text/texts'
import { can } from '@/core/utils/can'
import { d, dayjs } from '@/core/utils/dates'
import { channels } from '@/models/chat/channels'
import { me } from '@/models/people/me'
import { analytics } from '@/native/analytics/analytics'
import { useChatStore } from '@/store/chat'

/** Asks somebody of the school's administration to delete the user's account, in their chat. */
export function useDeletionMessage(contactPersonUserId: Ref<number | undefined>) {
  const { t } = textsOf('management.delete.acc_delete_non_admin')
  const router = useRouter()
  const complain = (words: string) => notice({ type: 'error', text: words })

  async function openChat(id: number) {
    await router.push({ name: 'channel-single-chat', params: { id }, hash: '#read' })
    analytics.addEvent('own_account_deletion_request')
  }

  const { run: send } = useTask(async () => {
    const user_id = contactPersonUserId.value
    // Without a contact person there is nobody to write to: it ends with a notice and no request.
    if (!user_id) return complain(t('error_delete_admin_user'))
    const { data } = await ChannelsApi.postChannelsStartConversation({ user_id })
    channels.insertOrUpdate(data)
    const content = t('deletion_request_message', { username: me.value?.meta.displayname ?? '' })
    const message = { content, chatId: Number(data.chat_id), channelId: data.id }
    const chat = useChatStore()
    // A two-way channel takes an ordinary message. Otherwise only a knock is left, which needs a
    // right of its own and may be barred for a while.
    if (data.is_twoway) {
      await chat.sendMessage(message)
      return openChat(data.id)
    }
    // Without the right to knock the user stays on the page and no chat is opened.
    if (!can('knock', data)) return complain(t('error_delete_admin_user'))
    // No date, or one that has passed, lets the knock go out. A date still ahead brings a notice
    // naming it, and the chat opens nevertheless.
    const next = data.meta.next_possible_knock_at
    if (next && dayjs(next).isAfter(dayjs()))
      complain(t('error_message_knock_not_possible', { dateTime: d.date_time(next) }))
    // a knock has no bold words
    else await chat.sendKnock({ ...message, content: content.replaceAll('**', '') })
    return openChat(data.id)
  })

  async function onRequestAdminDeletion() {
    // Without the right to start conversations the click has no effect, not even a dialog.
    if (!can('create-conversation', me.value)) return
    const isSure = await confirmModal({
      title: t('modal.title'),
      text: t('confirm_modal.description'),
      okTitle: t('modal.ok'),
      cancelTitle: text('ui.abort'),
    })
    if (isSure) await send()
  }
  return { onRequestAdminDeletion }
}
