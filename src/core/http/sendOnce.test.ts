/*
 * Checks that pressing save again creates no second thing when only the answer was lost. `setUp`
 * pretends a platform whose `stored` list shows what has really arrived, while `failures` decides
 * which answers come back. `useSendOnce` gets three functions: one creates, one finds what may
 * have arrived, and an optional one corrects it. The tests press several times and then look only
 * at what is stored.
 */
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { RequestError } from './requestError'
import { useSendOnce } from './sendOnce'

/**
 * It has no response, so the thing may have arrived. The refusal below has status 422, so nothing
 * was stored.
 */
const lost = new RequestError('Network Error')
const refusal = new RequestError('Refused', {}, { status: 422, headers: {}, data: null })

/** A platform that has what arrived, and a line on which the answers get lost that `failures` names. */
function setUp(failures: (Error | undefined)[], { canCorrect = true } = {}) {
  const stored: { text: string }[] = []
  const answer = <Item>(item: Item) => {
    // Each answer uses up one entry. Once the list is empty, every answer gets through.
    const failure = failures.shift()
    return failure ? Promise.reject(failure) : Promise.resolve(item)
  }
  const save = useSendOnce(
    (text: string) => {
      const item = { text }
      // Looks at the coming failure before `answer` takes it off the list. A refused item is not
      // stored, but one whose answer gets lost is.
      if (failures[0] !== refusal) stored.push(item)
      return answer(item)
    },
    (_, text) => Promise.resolve(stored.find((item) => item.text === text)),
    canCorrect ? (item, text) => answer(Object.assign(item, { text })) : undefined,
  )
  return { save, texts: () => stored.map(({ text }) => text) }
}

// The columns are the failures, the texts pressed and what must be stored in the end. With two
// lost answers and A, B, A, the platform first stores A, then corrects it to B, and after the
// third press must hold a single A.
it.each<[string, (Error | undefined)[], string[], string[], { canCorrect: boolean }?]>([
  ['once, when the answer was lost', [lost], ['A', 'A'], ['A']],
  ['again, when it was refused', [refusal], ['A', 'A'], ['A']],
  ['as it was corrected after a lost answer', [lost], ['A', 'B'], ['B']],
  ['as it was corrected, also when that answer was lost too', [lost, lost], ['A', 'B', 'B'], ['B']],
  ['as it was at first, when the correction was taken back', [lost, lost], ['A', 'B', 'A'], ['A']],
  ['as a new one, where the first cannot be corrected', [lost], ['A', 'B'], ['A', 'B'], { canCorrect: false }],
  ['anew after it was done', [lost], ['A', 'A', 'A'], ['A', 'A']],
])('creates something %s', async (_, failures, presses, expected, options) => {
  const { save, texts } = setUp(failures, options)
  // A press may fail for its lost or refused answer, and the next one has to follow all the same.
  for (const text of presses) await save(text).catch(() => {})
  expect(texts()).toEqual(expected)
})

it('creates no second thing when a phone ends the page before the answer, and the next one brings the words back', async () => {
  const stored: string[] = []
  // Handed to both pages, so it outlives the first one.
  const since = ref<string>()
  const openPage = (answer: Promise<void>) =>
    useSendOnce(
      (text: string) => (stored.push(text), answer.then(() => text)),
      (_, text) => Promise.resolve(stored.find((other) => other === text)),
      (arrived) => Promise.resolve(arrived),
      since,
    )
  // This answer never comes, as when the page is ended. The text is stored nevertheless, so the
  // second page has to find it rather than create it again.
  void openPage(new Promise(() => {}))('A')
  const save = openPage(Promise.resolve())
  await save('A')
  expect(stored).toEqual(['A'])
  since.value = '2024-11-14T15:00:17.000Z'
  await save('A')
  expect(stored).toEqual(['A', 'A'])
})
