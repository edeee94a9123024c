/*
 * Plays a platform with 50 rows in pages of 20 against the list, and changes those rows between
 * two pages. Both tests load until nothing more is to come, then compare the ids, so a skipped,
 * repeated or misplaced row fails them.
 */
import { expect, it } from 'vitest'
import { effectScope } from 'vue'
import { useShrinkingList } from './useShrinkingList'

interface Row {
  id: number
  isSettled?: boolean
}

it('skips nobody after rows were settled, which the platform lists no longer', async () => {
  const held = Array.from({ length: 50 }, (_, id): Row => ({ id }))
  // The scope owns what the list sets up, as there is no component here.
  const list = effectScope().run(() =>
    useShrinkingList<Row>({
      fetch: (page) => {
        const open = held.filter(({ isSettled }) => !isSettled)
        // Without a last_page in the reply, only an empty page tells the list that it has reached
        // the end.
        return Promise.resolve({ data: open.slice(page * 20 - 20, page * 20), meta: { per_page: 20 } })
      },
      isOpen: ({ isSettled }) => !isSettled,
      idsOf: ({ id }) => [id],
    }),
  )!
  const settle = (...ids: number[]) => {
    for (const id of ids) held[id]!.isSettled = true
    // The flags are set on the held rows directly; a new array makes the change noticed.
    list.rows.value = [...list.rows.value]
  }

  await list.reload()
  // 16 of the 20 rows stay open, so floor(16 / 20) + 1 asks for page 1 again, which now brings 20
  // to 23. Page 2 would begin at 24.
  settle(2, 3, 5, 7)
  while (list.more.value) {
    await list.next()
    settle(list.rows.value.at(-1)!.id)
  }
  expect(list.rows.value.map(({ id }) => id)).toEqual(held.map(({ id }) => id))
})

it('goes on to the end although somebody has joined a page that shows already', async () => {
  const held = Array.from({ length: 50 }, (_, id): Row => ({ id }))
  const list = effectScope().run(() =>
    useShrinkingList<Row>({
      fetch: (page) => Promise.resolve({ data: held.slice(page * 20 - 20, page * 20), meta: { per_page: 20 } }),
      isOpen: () => true,
      idsOf: ({ id }) => [id],
    }),
  )!
  await list.reload()
  // Everybody moves down by one: page 2 now brings 19 to 38, and 19 is dropped as known. With 39
  // rows page 2 is asked for again, has nothing new, and the loop goes on to page 3. The newcomer
  // on page 1 is never fetched.
  held.unshift({ id: 99 })
  while (list.more.value) await list.next()
  expect(list.rows.value.map(({ id }) => id)).toEqual(Array.from({ length: 50 }, (_, id) => id))
})
