/*
 * Drives followScreens through a router in memory and checks where the focus lands when the
 * heading is appended only after the navigation has finished.
 */
import { expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { followScreens } from './arrival'

it.each([
  ['takes the focus to a heading that comes late', '', 'H1'],
  ['leaves it in a menu that was opened meanwhile', 'menu', 'BUTTON'],
])('%s', async (_, role, expected) => {
  const page = { template: '' }
  const routes = ['/', '/next'].map((path) => ({ path, component: page }))
  const router = createRouter({ history: createMemoryHistory(), routes })
  const left = new AbortController()
  followScreens(router, left.signal)
  await router.push('/next')
  document.body.innerHTML = `<div role="${role}"><button>Datei hochladen</button></div>`
  document.querySelector('button')!.focus()
  document.body.append(Object.assign(document.createElement('h1'), { textContent: 'Klasse 7b' }))
  // followScreens looks every 100 ms, so 300 ms hold at least one look that finds the h1. Without
  // the abort after it, the loop would run on for up to five seconds.
  await new Promise((passed) => setTimeout(passed, 300))
  left.abort()
  expect(document.activeElement?.tagName).toBe(expected)
})
