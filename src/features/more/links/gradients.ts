const own = ['blue', 'teal', 'cyan', 'green', 'yellow', 'orange', 'brown', 'indigo', 'red', 'pink', 'violet', 'purple']
/** Names that servers still send. The list of links knows one of them only. */
const former: Record<string, string> = {
  'blue-green': 'teal',
  turquise: 'cyan',
  'red-dark': 'red-dark',
  kivogenta: 'kivogenta',
}

/** The class that gives the card of a link its colour; any other one is blue. */
export const gradientInList = (color: string | null | undefined) =>
  `gradient-${color && (own.includes(color) || color === 'kivogenta') ? color : 'blue'}`

export const gradientOfOffer = (color: string | null | undefined) =>
  `gradient-${(color && former[color]) || (color && own.includes(color) ? color : 'blue')}`

/** A link that is being written may have no colour yet. */
export const gradientOfDraft = (color: string | null | undefined) =>
  color && color !== 'kivogenta' && (own.includes(color) || color in former) ? gradientOfOffer(color) : ''
