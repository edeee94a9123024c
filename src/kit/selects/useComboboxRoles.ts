import { computed, ref, useAttrs, watchEffect, type Ref } from 'vue'

interface Select {
  $el: HTMLElement
  pointer: number | null
}

const set = (element: Element, name: string, value: string | undefined) =>
  value === undefined ? element.removeAttribute(name) : element.setAttribute(name, value)

/**
 * The select puts the role of a combobox on its frame. Screen readers follow the element with the focus, which is the
 * search field where there is one.
 */
export function useComboboxRoles(select: Ref<Select | null>, id: string, label: Ref<string>) {
  const attrs = useAttrs()
  const isOpen = ref(false)
  const searchable = computed(() => attrs.searchable !== false)

  const roles = computed(() => ({
    role: 'combobox',
    'aria-label': label.value,
    'aria-expanded': isOpen.value,
    'aria-controls': isOpen.value ? `listbox-${id}` : undefined,
    'aria-owns': undefined,
  }))
  const none = {
    role: undefined,
    'aria-expanded': undefined,
    'aria-owns': undefined,
    'aria-activedescendant': undefined,
  }

  watchEffect(
    () => {
      const field = searchable.value && select.value?.$el.querySelector('input')
      if (!field) return
      for (const [name, value] of Object.entries(roles.value)) set(field, name, value?.toString())
      const current = `${id}-${select.value!.pointer}`
      set(field, 'aria-activedescendant', document.getElementById(current) ? current : undefined)
      // "nothing found" stands among the options
      for (const message of select.value!.$el.querySelectorAll('[role=listbox] > li:not([role])')) {
        set(message, 'role', 'option')
        set(message, 'aria-disabled', 'true')
      }
    },
    { flush: 'post' },
  )
  return { isOpen, frameRoles: computed(() => (searchable.value ? none : roles.value)) }
}
