/*
 * Lets the first load fail, so that importAgain must fetch the file itself and pick the right
 * part.
 */
import { expect, it } from 'vitest'
import { importAgain, type Loaded } from './importAgain'

it.each(['a', 'b'])('finds part %s of a file again that a browser does not ask for twice', async (name) => {
  // The closing // turns the query added for the second try into a comment.
  const file = 'data:text/javascript,export%20const%20a={default:"a"},b={default:"b"}//'
  const failure = new TypeError(`error loading dynamically imported module: ${file}`)
  const load = () => Promise.reject<Loaded<string>>(failure)
  // as the build writes it
  load.toString = () => `()=>F(()=>import(\`./feed.js\`).then(e=>e.${name}),[])`
  expect(await importAgain(load)).toEqual({ default: name })
})
