import { me } from './me'

/** The setting that says of a hint that the user has closed it, on any of his devices. */
export const closedKey = (hint: string) => `users.hints.${hint}.hidden`

/** Whether a hint shows to the user. `closeHint` ends that. */
export const isHintOpen = (hint: string): boolean => !me.value?.properties?.[closedKey(hint)]
