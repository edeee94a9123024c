import { onBeforeUnmount, ref } from 'vue'
import { notice } from '@/core/notices/notices'
import { t } from '@/core/text/texts'

interface Handlers {
  dropped: (files: File[]) => void
  pasted: (files: File[]) => void
  escaped: () => void
}

const isField = (target: EventTarget | null) =>
  target instanceof Element && target.closest('input, textarea, [contenteditable]') !== null
const carriesFiles = ({ dataTransfer }: DragEvent) => dataTransfer?.types.includes('Files') ?? false
/** Text that is dragged into a field belongs there. */
const isForField = (event: DragEvent) => !carriesFiles(event) && isField(event.target)

/** Browsers name a folder among the files, but nobody can read it. */
function withoutFolders({ items, files }: DataTransfer): File[] {
  const entries = [...(items ?? [])].filter(({ kind }) => kind === 'file').map((item) => item.webkitGetAsEntry())
  if (entries.some((entry) => entry?.isDirectory)) notice({ type: 'error', text: t('ui.file_upload.no_folders') })
  return [...files].filter((_, index) => !entries[index]?.isDirectory)
}

/** Takes the files that are dropped or pasted anywhere in the window. */
export function useWindowFiles({ dropped, pasted, escaped }: Handlers) {
  const dragging = ref(false)
  const listening = new AbortController()
  const on = <Name extends keyof WindowEventMap>(name: Name, listener: (event: WindowEventMap[Name]) => void) =>
    window.addEventListener(name, listener, { signal: listening.signal })

  on('dragover', (event) => {
    if (isForField(event)) return
    event.preventDefault()
    dragging.value = carriesFiles(event)
  })
  on('dragleave', (event) => {
    event.preventDefault()
    // nothing follows outside of the window
    if (!event.relatedTarget) dragging.value = false
  })
  on('drop', (event) => {
    if (isForField(event)) return
    event.preventDefault()
    event.stopPropagation()
    dragging.value = false
    if (event.dataTransfer) dropped(withoutFolders(event.dataTransfer))
  })
  on('paste', (event) => {
    const files = [...(event.clipboardData?.items ?? [])].flatMap((item) => item.getAsFile() ?? [])
    // spreadsheets put a picture of the text beside it
    const isText = event.clipboardData?.types.includes('text/plain') && isField(event.target)
    if (!files.length || isText) return
    event.preventDefault()
    pasted(files)
  })
  on('keydown', ({ key }) => {
    if (key !== 'Escape') return
    dragging.value = false
    escaped()
  })
  onBeforeUnmount(() => listening.abort())
  return dragging
}
