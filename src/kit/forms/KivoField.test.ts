/*
 * Tests fields together with the form around them: checking on submit, the type of the values
 * handed on, and a fresh start for a new field of the same name. Each field is tied to a ref, so
 * what arrives there is what a screen would get. The first test submits twice, once with empty
 * fields and once with filled ones.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import KivoModal from '@/kit/modals/KivoModal.vue'
import ModalButton from '@/kit/modals/ModalButton.vue'
import { open } from '@tests/open'
import KivoField, { type FieldValue } from './KivoField.vue'
import KivoForm from './KivoForm.vue'

it('hands on what was entered as what it is, from the footer of a modal too', async () => {
  const name = ref('')
  const places = ref<number | null>(null)
  const year = ref<number>()
  const save = vi.fn()
  // Stands in for `v-model`. A field emits the wide `FieldValue`, so the cast brings it back to
  // the type of the ref without converting anything.
  const bind = <Value extends FieldValue>(model: { value: Value }) => ({
    modelValue: model.value,
    'onUpdate:modelValue': (value: FieldValue) => void (model.value = value as Value),
  })
  const { screen, user } = await open(() =>
    h(KivoModal, { modelValue: true, title: 'Kurs' }, () =>
      h(KivoForm, { nextFunction: save }, () => [
        h(KivoField, { ...bind(name), name: 'name', label: 'Name', hint: 'Wie im Stundenplan' }),
        h(KivoField, { ...bind(places), name: 'places', type: 'number', rules: '', label: 'Plätze' }),
        h(KivoField, { ...bind(year), name: 'year', label: 'Jahrgang', options: [{ value: 7, text: 'Klasse 7' }] }),
        h(ModalButton, { type: 'submit' }, () => 'Speichern'),
      ]),
    ),
  )
  const button = await screen.findByRole('button', { name: 'Speichern' })
  await user.click(button)
  const faults = await screen.findAllByRole('alert')
  // Three fields are empty but two complain: the places have empty `rules` and may be left out.
  expect(faults.map(({ textContent }) => textContent)).toHaveLength(2)
  const field = screen.getByLabelText('Name')
  const described = field.getAttribute('aria-describedby')!.split(' ')
  // The hint stays in the description when the fault joins it, and is read first.
  expect(described.map((id) => document.getElementById(id)?.textContent)).toEqual([
    'Wie im Stundenplan',
    faults[0]!.textContent,
  ])
  expect(save).not.toHaveBeenCalled()

  await user.type(field, 'Chor')
  await user.type(screen.getByLabelText('Plätze'), '25')
  await user.selectOptions(screen.getByLabelText('Jahrgang'), 'Klasse 7')
  await user.click(button)
  await vi.waitFor(() => expect(save).toHaveBeenCalledOnce())
  // The number and the chosen year must arrive as numbers, not as the text "25" or "7".
  expect([name.value, places.value, year.value]).toEqual(['Chor', 25, 7])
})

it('is empty where nothing was entered yet, also after another field of its name', async () => {
  const names = [ref<string>(), ref<string>()]
  const step = ref(0)
  const { screen, user } = await open(() =>
    h(KivoForm, () => {
      // Each step has its own ref and, through `key`, its own instance of the field, while the
      // name in the form stays `firstname`.
      const name = names[step.value]!
      const take = (value?: FieldValue) => void (name.value = value as string)
      return h(KivoField, {
        key: step.value,
        modelValue: name.value,
        'onUpdate:modelValue': take,
        name: 'firstname',
        label: `Name ${step.value}`,
      })
    }),
  )
  await user.type(screen.getByLabelText('Name 0'), 'Cora')
  step.value = 1
  await user.type(await screen.findByLabelText('Name 1'), 'Ben')
  // Had the second field taken over the first one's value, typing would have added to it and given
  // "CoraBen".
  expect(names.map(({ value }) => value)).toEqual(['Cora', 'Ben'])
})
