/*
 * Tests how recipients are added and removed, first on the toggle function alone, then through the
 * dialog, whose choice is held in a ref outside it.
 */
import { expect, it } from 'vitest'
import { h, ref, defineComponent } from 'vue'
import { channels } from '@/models/chat/channels'
import { users } from '@/models/people/users'
import { open } from '@tests/open'
import { toggle, type Recipient } from './audience'
import ChooseChannelsDialog from './ChooseChannelsDialog.vue'

it('keeps the whole school and its groups apart, and a group from a user with its number', () => {
  const school = channels.make({ id: 1, type: 'GLOBAL', group: 'global', target: 'global' })
  const grade = channels.make({ id: 2, type: 'GENERATED' })
  // Has the same id as the grade on purpose: only the type tells them apart.
  const ben = users.make({ id: 2, type: 'STUDENT' })
  // Presses one after another, starting with nobody. The latest recipient comes first in the
  // result.
  const press = (...pressed: Recipient[]) => pressed.reduce(toggle, []).map(({ id, type }) => `${type} ${id}`)
  expect(press(grade, ben)).toEqual(['STUDENT 2', 'GENERATED 2'])
  expect(press(grade, ben, ben)).toEqual(['GENERATED 2'])
  // The whole school clears the others, and in the next case any other group clears the school.
  expect(press(grade, ben, school)).toEqual(['GLOBAL 1'])
  expect(press(school, grade)).toEqual(['GENERATED 2'])
})

it('chooses recipients tab by tab, and lets go of them below', async () => {
  const chosen = ref<Recipient[]>([])
  // The wrapper feeds each update back as modelValue, so the dialog shows what was chosen.
  const { screen, user, platform } = await open(
    defineComponent(
      () => () =>
        h(ChooseChannelsDialog, {
          channelFooter: true,
          modelValue: chosen.value,
          'onUpdate:modelValue': (value: Recipient[]) => (chosen.value = value),
        }),
    ),
    { as: 'anna' },
  )
  await user.click(await screen.findByRole('button', { name: 'Nutzer' }))
  await user.click(await screen.findByRole('checkbox', { name: /Ben/ }))
  expect(chosen.value.map(({ meta }) => meta.displayname)).toEqual([expect.stringContaining('Ben')])
  await user.click(screen.getByRole('button', { name: /^Entfernen/ }))
  expect(chosen.value).toEqual([])
  // The latest request must still be the one for the users' tab, so letting go of a recipient asks
  // for nothing.
  expect(platform.received.at(-1)?.path).toContain('/users/self/channels/postable?order-by=name&target=users&')
})
