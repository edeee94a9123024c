/*
 * Opens a part whose loader fails at first, under a parent that drops it on closing and under one
 * that keeps it built. In both cases the parent must see it closed, and a later press must load
 * it.
 */
import { expect, it, vi } from 'vitest'
import { defineComponent, h, ref } from 'vue'
import * as telling from '@/core/notices/tellOnce'
import { open } from '@tests/open'
import { laterPart } from './laterPart'

const Greeting = defineComponent({
  props: { modelValue: Boolean },
  emits: ['update:modelValue'],
  render: () => 'Hallo',
})

it.each([false, true])('says what does not load, and tries anew at the next press; kept built: %s', async (isKept) => {
  const tell = vi.spyOn(telling, 'tellOnce').mockClear()
  const load = vi.fn(() => Promise.reject<{ default: typeof Greeting }>(new Error('no network')))
  const Part = laterPart(load)
  const isBuilt = ref(false)
  const isOpen = ref(false)
  const press = () => (isBuilt.value = isOpen.value = true)
  const part = () => h(Part, { modelValue: isOpen.value, 'onUpdate:modelValue': (is: boolean) => (isOpen.value = is) })
  const { user, screen } = await open(() => [
    h('button', { onClick: press }, 'Öffnen'),
    (isOpen.value || (isKept && isBuilt.value)) && part(),
  ])

  await user.click(screen.getByText('Öffnen'))
  await vi.waitFor(() => expect(isOpen.value).toBe(false))
  // One press makes two calls, since loading is tried again before the part counts as missed.
  expect(load).toHaveBeenCalledTimes(2)
  expect(tell).toHaveBeenCalledOnce()

  load.mockImplementation(() => Promise.resolve({ default: Greeting }))
  // A kept part sees its modelValue turn true and builds anew, while a dropped one is mounted
  // again.
  await user.click(screen.getByText('Öffnen'))
  await screen.findByText(/Hallo/)
})
