/*
 * Shows one page with and without a frame that provides outlets. The whole text reads the same
 * both times; only what remains inside the main element tells the two apart.
 */
import { expect, it } from 'vitest'
import { defineComponent, h, useTemplateRef, type Component } from 'vue'
import { open } from '@tests/open'
import AdminActions from './AdminActions.vue'
import AdminFoot from './AdminFoot.vue'
import { provideOutlets } from './outlets'

const page = () => h('main', [h(AdminActions, () => 'Schuljahr'), h('p', 'Perioden'), h(AdminFoot, () => 'Speichern')])
const frame = defineComponent(() => {
  // Both refs are still empty during setup and get their elements when the frame is mounted, so
  // the refs themselves are handed on.
  provideOutlets(useTemplateRef<HTMLElement>('actions'), useTemplateRef<HTMLElement>('foot'))
  return () => [h('div', { ref: 'actions' }), h(page), h('div', { ref: 'foot' })]
})

it.each<[string, Component, string]>([
  ['where the frame wants them', frame, 'Perioden'],
  ['in its own place where there is no frame', page, 'SchuljahrPeriodenSpeichern'],
])('shows what a page has beside its title and at the lower edge %s', async (_, view, own) => {
  const { screen } = await open(view)
  // The foot's element comes after the page, so its content may take another render to appear.
  await screen.findByText('Speichern')
  expect(document.body.textContent).toContain('SchuljahrPeriodenSpeichern')
  expect(screen.getByRole('main').textContent).toBe(own)
})
