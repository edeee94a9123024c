/*
 * Tests two rules of the absence form: a draft returns only for those who may still write the
 * note, and the end follows a later beginning.
 */
import { expect, it } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { keepFormDraft } from '@/store/formDrafts'
import { open } from '@tests/open'
import { useAbsenceForm, type AbsenceForm } from './useAbsenceForm'

const wanted: AbsenceForm = {
  absence: {},
  classbook: 2,
  entity: 'users',
  who: { id: 8 },
  rights: {},
  choice: { types: [], categories: {}, meta: { show_groups: false } },
  category: 'sick',
}

it('shows no half-written reason as a stored one to a mother who may not change it any more', async () => {
  await open({ render: () => null }, { as: 'cora' })
  // The key must be `note-` and the uuid, here 1-2, as the form builds it, or the draft would not
  // be found.
  keepFormDraft('absences', 'note-1-2', 'Fieber und Husten', 'Fieber')
  const noteOf = (may: number) => {
    const absence = { uuid: '1-2', excuse_note: 'Fieber', can: { 'update-absence-parent-note': may } }
    return effectScope().run(() => useAbsenceForm({ ...wanted, absence }, () => {}).note.value)
  }
  expect([noteOf(1), noteOf(0)]).toEqual(['Fieber und Husten', 'Fieber'])
})

it('takes the end along when an absence begins on a later day', async () => {
  let form!: ReturnType<typeof useAbsenceForm>
  await open({ setup: () => void (form = useAbsenceForm(wanted, () => {})), render: () => null }, { as: 'cora' })
  form.range.value = { begins_at: '2027-03-04 00:00:00', ends_at: '2027-03-01 23:59:59' }
  // The form adjusts the end in a watcher, which has not run yet right after the assignment.
  await nextTick()
  expect(form.range.value.ends_at).toBe('2027-03-04 23:59:59')
})
