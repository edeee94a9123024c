/** What a server's markup says, in one line and without anything that styles, loads or links: for previews. */
export function plainText(markup: string): string {
  if (!/[<&]/.test(markup)) return markup
  // a line that ends is a gap between two words
  const spaced = markup.replace(/<(br|\/(p|li|h\d|pre|blockquote|td|th))\b/gi, ' $&')
  const { body } = new DOMParser().parseFromString(spaced, 'text/html')
  for (const silent of body.querySelectorAll('style, script, noscript, template')) silent.remove()
  return body.textContent.replace(/\s+/g, ' ').trim()
}
