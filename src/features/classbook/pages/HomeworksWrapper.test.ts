import { beforeEach, expect, it } from 'vitest'
import { open } from '@tests/open'

beforeEach(() => {
  globalThis.IntersectionObserver = class {
    observe() {}
    disconnect() {}
  } as never
})

it('changes a homework where the class has all of them', async () => {
  const at = '/classbooks/2/overview/courses/details/1000/entries/homework?entity=courses'
  const { screen, user, platform } = await open({ template: '<RouterView />' }, { as: 'anna', at })
  await user.click((await screen.findAllByRole('button', { name: 'Hausaufgabe, Aktionen' }))[0]!)
  await user.click(await screen.findByRole('menuitem', { name: 'Bearbeiten' }))
  const task = await screen.findByRole('textbox', { name: 'Aufgabe' })
  await user.clear(task)
  await user.type(task, 'Seite 48')
  await user.click(screen.getByRole('button', { name: 'Speichern' }))
  await screen.findByText('Seite 48')
  const change = platform.received.find(({ method, path }) => method === 'PUT' && path.includes('/homeworks/'))
  expect(change?.body).toMatchObject({ message: 'Seite 48', course_id: 1000 })
})
