import { onBeforeUnmount, onMounted, ref, watch } from 'vue'
import type { MessageReply } from '@/api/replies/chat'
import { faultOf, type Fault } from '@/core/http/requestError'
import { afterPaint } from '@/core/utils/afterPaint'
import { useListener } from '@/core/utils/useListener'
import { waitFor } from '@/core/utils/wait'
import { channels, reloadChannel } from '@/models/chat/channels'
import { confirmReadingStatus, fetchMessages, fetchMessagesByDate, messagesOf, showLatest } from '@/models/chat/chats'
import { comebacks } from '@/store/incoming/catchUp'

/** A page with fewer messages is the last one. */
const fullPage = 5
/** More than any screen shows. */
const keptPages = 4
/** So far from the start, in pixels, the next page is loaded. */
const start = 20

const init = 'fetch messages init'
const history = 'fetch messages history'

interface Chat {
  channelId: number
  chatId: number
  distanceFromStart: () => number
}

/** Loads the messages of an opened chat: the newest first, older ones when the reader comes to the start of the list. */
export function useChatPages({ channelId, chatId, distanceFromStart }: Chat) {
  showLatest(chatId)
  let next = 1
  /** The history has ended, or a page is on its way. */
  let blockLoadMore = true
  let isOpen = true
  const isLoaded = ref(false)
  const responseFailed = ref<Fault | false>(false)
  const refetching = ref(false)

  function sendReadConfirmation([newest]: MessageReply[]) {
    const read = channels.find(channelId)?.meta.read_at
    if (newest && !(read && read > (newest.created_at ?? ''))) confirmReadingStatus(chatId, channelId)
  }

  async function fetchMessagesOnInit() {
    const hasMessages = messagesOf(chatId).length > 0
    isLoaded.value = hasMessages
    try {
      const { data } = await waitFor(hasMessages ? history : init, () => fetchMessages(chatId, 1, true))
      responseFailed.value = false
      sendReadConfirmation(data)
      next = 2
      blockLoadMore = data.length < fullPage
    } catch (failure) {
      responseFailed.value = faultOf(failure)
    }
    isLoaded.value = true
    await fill()
  }

  async function fetchOldMessages() {
    blockLoadMore = true
    try {
      const { data } = await waitFor(history, () => fetchMessages(chatId, next, true))
      next++
      blockLoadMore = data.length < fullPage
    } catch {
      // the next scroll to the start tries again
      blockLoadMore = false
      return
    }
    await fill()
  }

  /** Shows the newest pages only. Those before them are loaded again when the reader comes to them. */
  function letGo() {
    showLatest(chatId, keptPages)
    next = keptPages + 1
    blockLoadMore = false
  }

  async function waterfallScroll() {
    if (!isOpen || blockLoadMore || distanceFromStart() > start) return
    await fetchOldMessages()
  }

  /** A page of short messages leaves nothing to scroll on a tall screen. */
  async function fill() {
    await new Promise<void>(afterPaint)
    await waterfallScroll()
  }

  let retry: ReturnType<typeof setTimeout>
  function triggerRefetch() {
    refetching.value = true
    retry = setTimeout(() => {
      refetching.value = false
      void fetchMessagesOnInit()
    }, 5000)
  }

  async function checkMessagesOnComeBack() {
    if (document.hidden || !isLoaded.value) return
    try {
      await reloadChannel(channelId)
    } catch {
      return // the next message or visit brings what is missing
    }
    await fetchMessagesByDate(chatId, channelId)
  }

  const onceOnline = () => void (responseFailed.value && !refetching.value && fetchMessagesOnInit())

  useListener(window, 'online', onceOnline)
  watch(comebacks, onceOnline)
  useListener(document, 'visibilitychange', checkMessagesOnComeBack)
  onMounted(fetchMessagesOnInit)
  onBeforeUnmount(() => {
    isOpen = false
    clearTimeout(retry)
  })

  return { isLoaded, responseFailed, refetching, fetchMessagesOnInit, triggerRefetch, waterfallScroll, letGo }
}
