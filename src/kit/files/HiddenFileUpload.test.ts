/*
 * Gives files to the upload by dropping and pasting, and checks what it emits and when.
 * `openChooser` writes the events into one list, `said`, so their order is tested along with their
 * content. Files go out at once by default, and wait for the upload button when a preview is asked
 * for. The last test calls `chosenFile` directly for the limit of size.
 */
import { fireEvent } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { h, ref } from 'vue'
import { complaints } from '@/core/notices/notices'
import { open } from '@tests/open'
import { chosenFile, type ChosenFile } from './chosenFile'
import HiddenFileUpload from './HiddenFileUpload.vue'

const picture = new File(['a'], 'Tafel.png', { type: 'image/png' })
/**
 * It has no MIME type and its ending is in capitals, so the name must be compared without regard
 * to case.
 */
const list = new File(['a;b'], 'klasse.CSV')

async function openChooser(props: object) {
  const said: [string, unknown?][] = []
  const page = await open(() =>
    h(HiddenFileUpload, {
      ...props,
      onFilesChosen: (files: ChosenFile[]) => said.push(['filesChosen', files.map(({ name }) => name)]),
      onClose: () => said.push(['close']),
      onFileValid: (valid: boolean) => said.push(['fileValid', valid]),
    }),
  )
  // Without files the drop looks like a dragged word, whose types do not include `Files`.
  const drop = (...files: File[]) =>
    fireEvent.drop(document.body, { dataTransfer: { files, types: files.length ? ['Files'] : ['text/plain'] } })
  // An item that holds no file answers `getAsFile` with null, which `null` stands for here.
  const paste = (...files: (File | null)[]) =>
    fireEvent.paste(document.body, {
      clipboardData: { items: files.map((file) => ({ getAsFile: () => file })), types: [] },
    })
  return { ...page, said, drop, paste }
}

it('opens the chooser again for somebody who chose nothing', async () => {
  const choose = vi.spyOn(HTMLInputElement.prototype, 'click')
  const wanted = ref(true)
  const take = (value: boolean) => void (wanted.value = value)
  await open(() => h(HiddenFileUpload, { modelValue: wanted.value, 'onUpdate:modelValue': take }))
  // The model has to go back to false, because setting true on a ref that is still true would
  // trigger nothing.
  await vi.waitFor(() => expect([choose.mock.calls.length, wanted.value]).toEqual([1, false]))
  wanted.value = true
  await vi.waitFor(() => expect(choose).toHaveBeenCalledTimes(2))
})

it('hands dropped files over at once, then says whether their types are right', async () => {
  const { said, drop } = await openChooser({ fileTypes: ['csv'] })
  // a word dragged over the page is no file, and takes none away
  drop()
  drop(list)
  // The first `close` answers the drop without files. The verdict on the types comes after the
  // files have been handed over.
  const chosen = [['close'], ['filesChosen', ['klasse.CSV']], ['close'], ['fileValid', true]]
  await vi.waitFor(() => expect(said).toEqual(chosen))
  // One file of a wrong type is enough to make the verdict false for both.
  drop(picture, list)
  await vi.waitFor(() => expect(said.at(-1)).toEqual(['fileValid', false]))
})

it('leaves out a folder that is dropped with files, and says so', async () => {
  const { said } = await openChooser({})
  // Items and files match by position: the first entry is the folder, so the first file is left
  // out.
  const items = [true, false].map((isDirectory) => ({ kind: 'file', webkitGetAsEntry: () => ({ isDirectory }) }))
  const files = [new File([], 'Klassenfotos'), list]
  fireEvent.drop(document.body, { dataTransfer: { files, items, types: ['Files'] } })
  await vi.waitFor(() => expect(said[0]).toEqual(['filesChosen', ['klasse.CSV']]))
  expect(complaints).toHaveLength(1)
})

it('holds files in the preview until the user presses upload', async () => {
  const { said, drop, paste, screen, user } = await openChooser({ showPreviewBeforeUpload: true })
  drop(list)
  await screen.findByText('klasse.CSV')
  paste(null)
  paste(picture)
  await screen.findByText('Tafel.png')
  // a word dragged over the page sends nothing
  drop()
  // The first file in the preview is the list, which leaves just the picture to be sent.
  await user.click((await screen.findAllByRole('button', { name: /^Datei entfernen: / }))[0]!)
  // Dropping, pasting and removing have emitted nothing so far.
  expect(said).toEqual([])
  await user.click(screen.getByRole('button', { name: 'Hochladen' }))
  expect(said).toEqual([['filesChosen', ['Tafel.png']], ['close']])
})

it('leaves text to the field it is pasted into, also when a picture of it comes along', async () => {
  const { screen } = await openChooser({})
  const field = document.body.appendChild(document.createElement('textarea'))
  const clipboardData = { items: [{ getAsFile: () => picture }], types: ['text/plain', 'Files'] }
  // `fireEvent` returns false once a listener has prevented the default, so true means that the
  // field gets its text.
  expect(fireEvent.paste(field, { clipboardData })).toBe(true)
  expect(fireEvent.paste(field, { clipboardData: { ...clipboardData, types: ['Files'] } })).toBe(false)
  // just the one
  await screen.findByText('Tafel.png')
})

it('reads files of up to five megabytes for the preview', async () => {
  const sized = (size: number) => chosenFile(new File([new Uint8Array(size)], 'a.png', { type: 'image/png' }))
  // The size is rounded to two digits before it is compared: 5,248,122 bytes count as 5.00
  // megabytes, and one byte more as 5.01, which is over the limit.
  expect((await sized(5_248_122)).can_show_preview).toBe(true)
  expect(await sized(5_248_123)).toMatchObject({ value: '', can_show_preview: false, size: 5_248_123 })
})
