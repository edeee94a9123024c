/*
 * Whispers names into a mounted component and reads the text it draws. Timers are faked, so the
 * two seconds a whisper lasts pass by command.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { open } from '@tests/open'
import { useTypingIndicator } from './useTypingIndicator'

afterEach(() => void vi.useRealTimers())

it('names who typed within two seconds, in the channel that is open', async () => {
  const channelId = ref(5)
  vi.useFakeTimers({
    toFake: ['setTimeout', 'clearTimeout', 'requestAnimationFrame', 'cancelAnimationFrame'],
    shouldAdvanceTime: true,
  })
  const { receive } = await open(
    {
      setup() {
        const { typingUserText } = useTypingIndicator(() => channelId.value)
        return () => h('p', typingUserText.value)
      },
    },
    { as: 'anna' },
  )
  // Listening starts only after a paint, so whispers sent sooner would go unheard.
  await vi.advanceTimersByTimeAsync(100)
  // Each call moves the clock by 1500 ms: its own name still stands, one from the call before is
  // gone after 3000.
  const type = async (name: string, channel = 5) => {
    receive(`channel.${channel}`, 'whisper typing', { name })
    await vi.advanceTimersByTimeAsync(1500)
    return document.body.textContent
  }
  expect(await type('Ben')).toBe('Ben schreibt')
  // from a device that sends what it likes
  receive('channel.5', 'whisper typing', { name: null })
  expect(await type('Cem')).toBe('Cem schreibt')
  receive('channel.5', 'whisper typing', { name: 'Cem' })
  receive('channel.5', 'whisper typing', { name: 'Ada' })
  // Cem's second whisper renewed his time without listing him twice, so he is still first, before
  // Ada and Ben.
  expect(await type('Ben')).toBe('Cem und 2  andere schreiben')

  channelId.value = 7
  await vi.advanceTimersByTimeAsync(100)
  expect(await type('Ben')).toBe('')
  expect(await type('Cora', 7)).toBe('Cora schreibt')
})
