/** The pixels that text of 1rem has unless the user wants it larger. */
const usual = 16

/** A length of so many pixels, which grows with the text that stands in it. */
export const rem = (pixels: number) => `${pixels / usual}rem`

/** How many times as large as usual the text is. */
export const textScale = () => (parseFloat(getComputedStyle(document.documentElement).fontSize) || usual) / usual
