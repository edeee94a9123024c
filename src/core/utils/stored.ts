import { computed, shallowRef, type ShallowRef, type WritableComputedRef } from 'vue'

/** Texts stand there as they are, everything else as JSON. What cannot be read counts as missing. */
function read<Value>(key: string, otherwise: Value): Value {
  try {
    const entry = localStorage.getItem(key)
    if (entry === null || typeof otherwise === 'string') return (entry ?? otherwise) as Value
    const value = JSON.parse(entry) as Value
    const isSameKind = typeof value === typeof otherwise && Array.isArray(value) === Array.isArray(otherwise)
    return isSameKind && value !== null ? value : otherwise
  } catch {
    return otherwise
  }
}

/**
 * A value that the browser remembers. Give it a new one to change it: changes inside are not noticed. Where the storage
 * is full or closed, it holds until the page is left.
 */
export function stored<Value>(key: string, otherwise: Value): WritableComputedRef<Value> {
  const value = shallowRef(read(key, otherwise)) as ShallowRef<Value>
  return computed({
    get: () => value.value,
    set(next) {
      value.value = next
      try {
        localStorage.setItem(key, typeof next === 'string' ? next : JSON.stringify(next))
      } catch {
        // full or closed
      }
    },
  })
}
