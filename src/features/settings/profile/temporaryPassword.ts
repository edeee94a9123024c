/** Without those that one takes for others when they are read from paper. */
const letters = 'abcdefghjkmnpqrstuvwxyz'
/** From here on, some letters would be likelier than others. */
const limit = 256 - (256 % letters.length)

function letter(): string {
  const [byte = 0] = crypto.getRandomValues(new Uint8Array(1))
  return byte < limit ? letters[byte % letters.length]! : letter()
}
const group = () => Array.from({ length: 4 }, letter).join('')

/** Three groups of four letters, which can be read aloud. */
export const temporaryPassword = () => [group(), group(), group()].join('-')
