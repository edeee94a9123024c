/*
 * Binds the component to a ref that starts undefined, so the first "docx" can only have come from
 * an update the component sent by itself. A click on another radio must then reach the same ref.
 */
import { expect, it } from 'vitest'
import { h, ref } from 'vue'
import { open } from '@tests/open'
import SelectCloudFileType from './SelectCloudFileType.vue'

it('stands on the document until another type is chosen', async () => {
  const type = ref<'docx' | 'xlsx' | 'pptx'>()
  const { screen, user } = await open(() =>
    h(SelectCloudFileType, {
      modelValue: type.value,
      'onUpdate:modelValue': (chosen: typeof type.value) => void (type.value = chosen),
    }),
  )
  expect(type.value).toBe('docx')
  await user.click(screen.getByRole('radio', { name: /Präsentation/ }))
  expect(type.value).toBe('pptx')
})
