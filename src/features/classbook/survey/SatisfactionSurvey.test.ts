/*
 * Mounts the survey for a teacher, changes what is known of that user, then raises the occasion
 * and watches whether a dialog comes. The first test checks who is asked at all, by the end of the
 * uuid and the stored settings. The second goes through one whole answer and compares every
 * request that saved it.
 */
import { expect, it } from 'vitest'
import { h, ref } from 'vue'
import { me_id } from '@/models/people/me'
import { users } from '@/models/people/users'
import { open } from '@tests/open'
import SatisfactionSurvey from './SatisfactionSurvey.vue'

const hidden = 'users.surveys.classbook.hidden'

async function saveTopic(end: string, properties = {}) {
  const occasion = ref(0)
  const opened = await open(() => h(SatisfactionSurvey, { occasion: occasion.value }), { as: 'anna' })
  users.update(me_id.value!, { uuid: `anna-${end}`, properties })
  // Raised last, so that the new uuid and settings are in place when the render function passes on
  // another occasion.
  occasion.value++
  return opened
}

// 3a and 3b, like 4a and 4b, are neighbours on either side of a border. 40 lies between the
// borders, so only the hidden setting can keep the survey away there.
it.each([
  ['3a', {}, false],
  ['3b', {}, true],
  ['4a', {}, true],
  ['4b', {}, false],
  ['40', { [hidden]: '1' }, false],
])('asks whose number ends in %s and who has %o: %s', async (end, properties, isAsked) => {
  const { screen } = await saveTopic(end, properties)
  if (isAsked) await screen.findByText(/Wie zufrieden/)
  else {
    // Something that never comes cannot be awaited. Without the pause the check would pass before
    // a dialog had time to open.
    await new Promise((passed) => setTimeout(passed, 50))
    expect(screen.queryByRole('dialog')).toBeNull()
  }
})

it('wants to know more from those who are not content, and asks nobody twice', async () => {
  const { screen, user, sent } = await saveTopic('40')
  await user.click(await screen.findByRole('button', { name: '2' }))
  await user.type(await screen.findByRole('textbox'), 'Zu viele Klicks')
  await user.click(screen.getByRole('button', { name: 'Schließen' }))
  await user.click(await screen.findByRole('button', { name: 'Weiter bearbeiten' }))
  await expect.poll(() => screen.queryByRole('button', { name: 'Weiter bearbeiten' })).toBeNull()
  await user.click(await screen.findByRole('button', { name: 'Senden' }))
  await screen.findByText('Vielen Dank für Ihr Feedback!')
  await user.click(screen.getByRole('button', { name: 'Schließen' }))
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull()
  const answer = (feedback: string) => ({
    [hidden]: true,
    'users.surveys.classbook.result': 2,
    'users.surveys.classbook.feedback': feedback,
  })
  // The rating is saved at once with an empty feedback, and the text follows in a second request.
  // Both carry the hidden setting, so a user who stops after the number is not asked again.
  expect(sent('PUT', '/users/7/settings')).toEqual([answer(''), answer('Zu viele Klicks')])
})
