import { computed, onBeforeUnmount, shallowRef } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import type { NewsFile } from '@/api/replies/news'
import { tellFailure } from '@/core/http/attempt'
import { isRequestError } from '@/core/http/requestError'
import { t } from '@/core/text/texts'
import { sleep } from '@/core/utils/sleep'
import { waitFor, wait } from '@/core/utils/wait'
import type { ChosenFile } from '@/kit/files/chosenFile'

/** Something that is attached to the news, or on its way there. */
export interface Attachment {
  id: number | string
  name: string
  size: number
  /** the picture itself, or its address */
  value: string
  can_show_preview: boolean
  /** missing until the file is with the platform */
  uuid?: string
  type?: string
}

const uploadTimeout = 3 * 60 * 60 * 1000
/** in milliseconds, before another try */
const pause = 2000

export const fileKey = ({ id }: Pick<Attachment, 'id'>) => `file-upload-item-${id}` as const

const byName = (one: Attachment, other: Attachment) =>
  one.name.localeCompare(other.name, undefined, { sensitivity: 'base' })

const ofStored = (file: NewsFile): Attachment => ({
  id: file.uuid,
  uuid: file.uuid,
  name: file.name ?? '',
  size: file.size ?? 0,
  value: file.meta.uri ?? '',
  can_show_preview: Boolean(file.type?.startsWith('image')),
})

/**
 * A broken line costs nobody a file: it goes up as soon as it can, and the news wait for it. A refusal ends that, and so does
 * a server that breaks over it again and again.
 */
async function upload(origin: File, signal: AbortSignal): Promise<NewsFile> {
  const form = new FormData()
  form.append('file', origin)
  for (let tries = 1; ; tries++)
    try {
      return (await ChannelsApi.postChannelNewsUpload(form, { timeout: uploadTimeout, signal, showMessages: false }))
        .data
    } catch (failure) {
      if (!isRequestError(failure) || signal.aborted) throw failure
      const { status } = failure.response ?? {}
      if (status && (status < 500 || tries === 3)) throw failure
      if (!status && tries === 1) tellFailure(failure)
      await sleep(pause)
    }
}

/** The files of a news item. Each goes up by itself as soon as it is chosen. */
export function useNewsFiles(stored: readonly NewsFile[]) {
  const files = shallowRef(stored.map(ofStored).sort(byName))
  const uploads = new Map<Attachment['id'], AbortController>()
  const isPendingUpload = computed(() => wait.is('read-files') || files.value.some((file) => wait.is(fileKey(file))))

  const remove = (id: Attachment['id']) => void (files.value = files.value.filter((file) => file.id !== id))

  async function uploadFile(file: Attachment, origin: File) {
    const source = new AbortController()
    uploads.set(file.id, source)
    await waitFor(fileKey(file), async () => {
      try {
        const data = await upload(origin, source.signal)
        const done = {
          ...file,
          uuid: data.uuid,
          type: data.type ?? undefined,
          value: file.value || data.meta.uri || '',
        }
        files.value = files.value.map((other) => (other.id === file.id ? done : other))
      } catch (failure) {
        tellFailure(failure, t('news.create.notifications.error'))
        remove(file.id)
      }
    })
    uploads.delete(file.id)
  }

  function handleFiles(chosen: readonly ChosenFile[]) {
    const added = chosen.map(({ origin, ...file }) => ({ file, origin }))
    files.value = [...files.value, ...added.map(({ file }) => file)].sort(byName)
    for (const { file, origin } of added) void uploadFile(file, origin)
  }

  function deleteFile(id: Attachment['id']) {
    uploads.get(id)?.abort()
    remove(id)
  }

  // whoever leaves wants none of them any more
  onBeforeUnmount(() => uploads.forEach((source) => source.abort()))

  return { files, isPendingUpload, handleFiles, deleteFile }
}
