export const isTime = (text: string) => /^([01]\d|2[0-3]):[0-5]\d$/.test(text)

/** A phone's keypad has digits only. */
export const withColon = (typed: string) => typed.replace(/^(\d\d)(\d\d)$/, '$1:$2')
