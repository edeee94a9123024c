/*
 * Checks that `KTabHeader` and the query of the address agree in both directions: the address
 * picks the first tab without a `change` event, and a choice is reported once and written back.
 */
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import { open } from '@tests/open'
import KTabHeader from './KTabHeader.vue'

const tabs = [
  { id: 'questions', text: 'Fragen' },
  { id: 'answers', text: 'Antworten' },
]

it('starts with the tab in the address, and writes the chosen one there', async () => {
  const change = vi.fn()
  const { screen, user, router } = await open(() => h(KTabHeader, { tabs, onChange: change }), {
    at: '/nowhere?activeTab=answers&page=2',
  })
  const selected = () => screen.getAllByRole('tab', { selected: true }).map(({ textContent }) => textContent.trim())
  expect(selected()).toEqual(['Antworten'])
  expect(change).not.toHaveBeenCalled()

  await user.tab()
  // The last tab is selected, so the arrow has to wrap around to the first one.
  await user.keyboard('{ArrowRight}{Enter}')
  expect(selected()).toEqual(['Fragen'])
  expect(change).toHaveBeenCalledExactlyOnceWith(tabs[0])
  // `page` must survive, since only `activeTab` may be replaced.
  await vi.waitFor(() => expect(router.currentRoute.value.query).toEqual({ activeTab: 'questions', page: '2' }))
})
