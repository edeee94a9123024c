/*
 * Runs the component against a fake player, since only its events and calls matter here and no
 * sound. The mocked waveform module puts each player it creates into players, in the order of
 * creation, where the tests read its state or send it events.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import * as notices from '@/core/notices/notices'
import { open } from '@tests/open'
import VoicePlayback from './VoicePlayback.vue'

/**
 * Read at each load, so a test can go offline and come back while the component stays.
 */
let isOffline = false
class FakePlayer {
  private readonly listeners: Record<string, (() => void)[]> = {}
  private playing = false
  rate = 1
  destroyed = false

  on(event: string, listener: () => void) {
    ;(this.listeners[event] ??= []).push(listener)
  }
  tell(event: string) {
    // The state changes before the listeners run, so one that asks isPlaying gets the new answer.
    // Any event but play ends the playing.
    this.playing = event === 'play'
    this.listeners[event]?.forEach((listener) => listener())
  }
  load = () => (isOffline ? Promise.reject(new Error('Failed to fetch')) : Promise.resolve())
  isPlaying = () => this.playing
  play = () => Promise.resolve(this.tell('play'))
  /**
   * An idle player sends no pause event.
   */
  pause = () => this.playing && this.tell('pause')
  setTime = () => {}
  setPlaybackRate = (rate: number) => (this.rate = rate)
  destroy = () => (this.destroyed = true)
}
const players: FakePlayer[] = []
// Vitest lifts this call above the imports. The list of players is touched only when a player is
// created, and by then it exists.
vi.mock('./waveform', () => ({
  createPlayback: () => {
    players.push(new FakePlayer())
    return players.at(-1)
  },
}))

const message = (uuid: string) => ({
  uuid,
  type: 'VOICE',
  isMine: false,
  created_at: null,
  file: { name: '', duration_in_seconds: 65_000, meta: { download_uri: `/${uuid}` } },
})

it('plays one message at a time, each at its own speed, and goes on when another one disappears', async () => {
  const shown = ref(['a', 'b', 'c'])
  const { screen, user } = await open(() =>
    shown.value.map((uuid) => h(VoicePlayback, { key: uuid, message: message(uuid) })),
  )
  // 65,000 milliseconds are 65 seconds, so 01:05.
  expect(screen.getAllByText(/01:05/)).toHaveLength(3)

  const [first, second] = screen.getAllByRole('button', { name: 'Sprachnachricht abspielen' })
  const pressed = () => screen.getAllByRole('button', { name: /abspielen/ }).map((button) => button.ariaPressed)
  await user.click(first!)
  await expect.poll(pressed).toEqual(['true', 'false', 'false'])
  // The button is named after the present speed: 1x leads to 1.5x, and that to 2.
  await user.click(screen.getByRole('button', { name: '1x' }))
  await user.click(screen.getByRole('button', { name: '1.5x' }))
  expect(players[0]!.rate).toBe(2)
  await user.click(second!)
  await expect.poll(pressed).toEqual(['false', 'true', 'false'])

  // Removing the first message destroys its player, while the second plays on. Only two players
  // exist, as the third message was never pressed.
  shown.value = ['b', 'c']
  await expect.poll(pressed).toEqual(['true', 'false'])
  expect(players.map(({ destroyed }) => destroyed)).toEqual([true, false])

  players[1]!.tell('finish')
  expect(players[1]!.rate).toBe(1)
})

it('says that a recording could not be loaded, and plays it at the next press', async () => {
  const notice = vi.spyOn(notices, 'notice').mockImplementation(() => {})
  isOffline = true
  const { screen, user } = await open(() => h(VoicePlayback, { message: message('a') }))
  const button = screen.getByRole('button', { name: 'Sprachnachricht abspielen' })
  await user.click(button)
  await expect.poll(() => notice.mock.calls).toHaveLength(1)
  // The same button has to work again, without the component being shown anew.
  isOffline = false
  await user.click(button)
  await expect.poll(() => button.ariaPressed).toBe('true')
})
