/*
 * Checks the cut that `v-text-truncate-to-parent` makes on mount, with widths that are computed
 * from the text instead of measured.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { open } from '@tests/open'

afterEach(() => void vi.restoreAllMocks())

it.each([
  ['Klassenfahrt', 'Klass.'],
  ['Klass', 'Klass'],
])('cuts "%s" to the width of its parent: "%s"', async (text, shown) => {
  // The parent is 53 wide and each letter 10, so the limit is 50: "Klassenfahrt" with 120 shrinks
  // to five letters and a dot, and "Klass" with 50 stays.
  vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockImplementation(function (this: HTMLElement) {
    return this.tagName === 'P' ? 53 : 10 * (this.textContent?.length ?? 0)
  })
  const { screen } = await open({ template: `<p><b v-text-truncate-to-parent role="note">${text}</b></p>` })
  expect(screen.getByRole('note').textContent).toBe(shown)
})
