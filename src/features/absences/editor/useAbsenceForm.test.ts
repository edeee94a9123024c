import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { open } from '@tests/open'
import { useAbsenceForm, type AbsenceForm } from './useAbsenceForm'

it('takes the end along when an absence begins on a later day', async () => {
  const choice = { types: [], categories: {}, meta: { show_groups: false } }
  const wanted: AbsenceForm = {
    absence: {},
    classbook: 2,
    entity: 'users',
    who: { id: 8 },
    rights: {},
    choice,
    category: 'sick',
  }
  let form!: ReturnType<typeof useAbsenceForm>
  await open({ setup: () => void (form = useAbsenceForm(wanted, () => {})), render: () => null }, { as: 'cora' })
  form.range.value = { begins_at: '2027-03-04 00:00:00', ends_at: '2027-03-01 23:59:59' }
  await nextTick()
  expect(form.range.value.ends_at).toBe('2027-03-04 23:59:59')
})
