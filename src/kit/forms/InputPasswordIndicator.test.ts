/*
 * Checks the judgement on a password and the list of errors that goes to the parent. `openFields`
 * binds the password to a ref, keeps the latest list of errors, and offers short ways to the two
 * fields, the colour of the bar and the message.
 */
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { open } from '@tests/open'
import InputPasswordIndicator from './InputPasswordIndicator.vue'

async function openFields(value = '') {
  const password = ref(value)
  let errors: string[] = []
  const page = await open(() =>
    h(InputPasswordIndicator, {
      modelValue: password.value,
      'onUpdate:modelValue': (text: string) => (password.value = text),
      onError: (list: string[]) => (errors = list),
    }),
  )
  const { screen } = page
  return {
    ...page,
    password,
    // A function, because each report replaces the list, and a plain property would keep the first
    // one.
    errors: () => errors,
    first: () => screen.getByLabelText('Passwort'),
    second: () => screen.getByLabelText('Passwort wiederholen'),
    colour: () => document.querySelector('.bar span')?.className,
    said: () => document.querySelector('[role=status]')?.textContent.trim(),
  }
}

// Eight characters are wanted: two leave 6 missing, seven leave 1. Ten are sufficient, and eleven
// count as secure.
it.each([
  ['ab', 'danger-bg', 'Es fehlen noch 6 Zeichen'],
  ['abcdefg', 'warning-bg', 'Es fehlen noch 1 Zeichen'],
  ['abcdefghij', 'success-bg', 'Das Passwort ist ausreichend'],
  ['abcdefghijk', 'success-bg', 'Das Passwort ist sicher 😎'],
])('says what it thinks of "%s"', async (text, colour, message) => {
  const fields = await openFields(text)
  expect([fields.colour(), fields.said()]).toEqual([colour, message])
})

it('reports no more errors as soon as the repeated password is right', async () => {
  const { user, first, second, errors, said, password } = await openFields()
  await vi.waitFor(() => expect(errors()).toHaveLength(2))
  await user.type(first(), 'abcdefgh')
  expect(password.value).toBe('abcdefgh')
  await user.type(second(), 'abcdefg')
  expect(said()).toContain('stimmen nicht überein')
  expect(errors()).toHaveLength(1)
  // Typing goes on after the seven letters already there, which completes the eighth.
  await user.type(second(), 'h')
  await vi.waitFor(() => expect(errors()).toEqual([]))
})
