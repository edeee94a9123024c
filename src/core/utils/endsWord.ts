/**
 * Whether a key belongs to the word that somebody composes, as Chinese, Japanese and Korean are written: then Enter
 * ends the word, and nothing else. Safari says so by the key code alone.
 */
export const endsWord = (event: KeyboardEvent): boolean => event.isComposing || event.keyCode === 229
