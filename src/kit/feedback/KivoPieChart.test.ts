/*
 * Reads the drawn percentages from the circles: 3 and 7 make 10, so they take 30 and 70.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { open } from '@tests/open'
import KivoPieChart from './KivoPieChart.vue'

it('draws the ring of nobody, and follows either value', async () => {
  const stats = ref([0, 20])
  await open(() => h(KivoPieChart, { stats: stats.value }))
  const shares = () =>
    [...document.querySelectorAll('circle')].map((slice) => parseFloat(slice.getAttribute('stroke-dasharray')!))
  expect(shares()).toEqual([0, 100])
  // The second step changes 7 to 9 alone, and 3 of 12 must then be drawn as 25.
  for (const [now, drawn] of [
    [
      [3, 7],
      [30, 70],
    ],
    [
      [3, 9],
      [25, 75],
    ],
  ] as const) {
    stats.value = [...now]
    await vi.waitFor(() => expect(shares()).toEqual(drawn))
  }
})
