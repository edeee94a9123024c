/*
 * Uses `KivoModal` as a user would, finding buttons and fields by their names, and checks when it
 * closes, when it asks first and when it stays. The tests keep the open state or the title in refs
 * that the modal's update event writes back, except where the modal has to close without its
 * parent's help. Closing takes time, so its end is polled for or awaited.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { open } from '@tests/open'
import KivoField from '../forms/KivoField.vue'
import KivoForm from '../forms/KivoForm.vue'
import KivoModal from './KivoModal.vue'
import ModalButton from './ModalButton.vue'

// Gives back the `requestAnimationFrame` that the last test replaces, also when that test fails.
afterEach(() => void vi.unstubAllGlobals())

it('asks before a window closes in which somebody has written, unless it is being saved or was', async () => {
  const isOpen = ref(true)
  const show = (to: boolean) => void (isOpen.value = to)
  // The executor of the promise runs at once and puts its resolver here, so the test decides when
  // saving ends.
  let arrive = () => {}
  const saved = new Promise<void>((done) => (arrive = done))
  const name = ref('Anna')
  const { screen, user } = await open(() =>
    h(KivoModal, { modelValue: isOpen.value, 'onUpdate:modelValue': show, title: 'Name' }, () =>
      h(KivoForm, { nextFunction: () => saved.then(() => show(false)) }, () => [
        h(KivoField, {
          modelValue: name.value,
          'onUpdate:modelValue': (text?: string | number | null) => void (name.value = String(text)),
          name: 'name',
          label: 'Name',
        }),
        h(ModalButton, { type: 'submit' }, () => 'Speichern'),
      ]),
    ),
  )
  const press = async (button: string) => user.click(await screen.findByRole('button', { name: button }))
  // The window is titled "Name" as well, so the selector makes sure that the field is meant.
  const isGone = () => expect.poll(() => screen.queryByLabelText('Name', { selector: 'input' })).toBeNull()
  await screen.findByLabelText('Name', { selector: 'input' })
  // Nothing has been typed yet, so this must close without a question.
  await press('Schließen')
  await isGone()

  show(true)
  await user.type(await screen.findByLabelText('Name', { selector: 'input' }), ' Berg')
  await press('Schließen')
  await press('Weiter bearbeiten')
  expect([isOpen.value, name.value]).toEqual([true, 'Anna Berg'])
  await press('Schließen')
  await press('Verwerfen')
  await isGone()

  show(true)
  // Discarding closed the window but left "Anna Berg" in `name`, so these letters are a new change
  // on top of it.
  await user.type(await screen.findByLabelText('Name', { selector: 'input' }), 'er')
  await press('Speichern')
  // nobody can stop any more what is on its way
  await press('Schließen')
  // A second dialog would be the question, and none would mean that the window closed before
  // `saved` was resolved.
  expect(screen.getAllByRole('dialog')).toHaveLength(1)
  arrive()
  await isGone()
  expect(screen.queryByRole('dialog')).toBeNull()
})

// `modelValue` is fixed to true and no listener is given, so the window has to vanish by itself
// once the button is no longer busy.
it('stays while its button is at work', async () => {
  const busy = ref(true)
  const { screen, user } = await open(() =>
    h(KivoModal, { modelValue: true, title: 'Name' }, () => h(ModalButton, { busy: busy.value }, () => 'Speichern')),
  )
  const close = async () => user.click(await screen.findByRole('button', { name: 'Schließen' }))
  await close()
  expect(screen.getAllByRole('dialog')).toHaveLength(1)
  busy.value = false
  await close()
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
})

it('closes and opens again, also when it is told so before it is drawn', async () => {
  // Frames come 50 ms late, so that `close` below can run before the window is drawn.
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setTimeout(draw, 50))
  const title = ref('')
  const byPage = () => void (title.value = '')
  const byButton = () => screen.getByText('OK').click()
  let onHidden = () => {}
  const { screen } = await open(() =>
    h(KivoModal, {
      modelValue: Boolean(title.value),
      'onUpdate:modelValue': byPage,
      // The wrapper looks up `onHidden` when it is called, so each round resolves its own promise
      // and not that of an earlier one.
      onHidden: () => onHidden(),
      title: title.value,
      standardFooter: true,
    }),
  )
  // Page and button take turns at closing, and the next name is set as soon as the window before
  // has reported that it is hidden.
  for (const [name, close] of Object.entries({ Anna: byPage, Ben: byButton, Cem: byPage })) {
    const hidden = new Promise<void>((done) => (onHidden = done))
    title.value = name
    await screen.findByText(name)
    close()
    await hidden
  }
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  expect([title.value, document.body.style.overflow]).toEqual(['', ''])
})
