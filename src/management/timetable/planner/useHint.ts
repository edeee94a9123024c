import { computed } from 'vue'
import { ifPossible } from '@/core/http/attempt'
import { updateProps } from '@/models/people/account'
import { me } from '@/models/people/me'

/** A hint that stays away once the user has closed it, on all his devices. */
export function useHint(name: string) {
  const property = `users.hints.${name}.hidden`
  return {
    isWanted: computed(() => !me.value?.properties?.[property]),
    /** Without an answer it comes back with the next visit. */
    hide: () => void ifPossible(() => updateProps({ [property]: true })),
  }
}
