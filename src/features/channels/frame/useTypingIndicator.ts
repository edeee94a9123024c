import { computed, onBeforeUnmount, onMounted, ref, watch } from 'vue'
import { afterPaint } from '@/core/utils/afterPaint'
import { broadcast } from '@/store/incoming/broadcast'

/** Each whisper counts for so long, in milliseconds. */
const lasting = 2000

/** Who is typing in a channel, as the others' devices whisper it. */
export function useTypingIndicator(channelId: () => number) {
  /** in the order in which they began */
  const typingUsers = ref<string[]>([])
  const timers = new Map<string, ReturnType<typeof setTimeout>>()

  /** Any member's device can whisper what it likes. */
  function heard(whisper: { name?: unknown } | null) {
    const name = whisper?.name
    if (typeof name !== 'string' || !name) return
    clearTimeout(timers.get(name))
    timers.set(
      name,
      setTimeout(() => (typingUsers.value = typingUsers.value.filter((user) => user !== name)), lasting),
    )
    if (!typingUsers.value.includes(name)) typingUsers.value.push(name)
  }

  let forget = () => {}
  const startListening = (id: number) =>
    (forget = afterPaint(() => broadcast.connectChat(id)?.listenForWhisper('typing', heard)))

  function stopListening(id: number) {
    forget()
    broadcast.leaveChat(id)
    timers.forEach(clearTimeout)
    typingUsers.value = []
  }

  onMounted(() => startListening(channelId()))
  watch(channelId, (id, before) => {
    stopListening(before)
    startListening(id)
  })
  onBeforeUnmount(() => stopListening(channelId()))

  const typingUserText = computed(() => {
    const [first, ...others] = typingUsers.value
    if (!first) return ''
    return others.length ? `${first} und ${others.length}  andere schreiben` : `${first} schreibt`
  })
  return { typingUserText }
}
