/*
 * Measures the scripts of the sign-in page and of the first screen after it against the limits in
 * `weightBudget`.
 */
import { expect, it } from 'vitest'
import { scriptsOf, scriptWeight, weightBudget } from '../../tools/weight.ts'
import { signIn, visit } from '../support/journey.ts'

it('loads little JavaScript before the first screens, in few files', async () => {
  const visitor = await visit()
  await visitor.goto('/goethe/login')
  // Scripts that come late count too, so measuring waits until the network is quiet.
  await visitor.waitForLoadState('networkidle')
  expect(await scriptWeight(visitor)).toBeLessThan(weightBudget.signInPage)
  const [anna] = await signIn('anna')
  await anna.waitForLoadState('networkidle')
  expect(await scriptWeight(anna)).toBeLessThan(weightBudget.firstScreen)
  expect((await scriptsOf(anna)).length).toBeLessThan(weightBudget.files)
})
