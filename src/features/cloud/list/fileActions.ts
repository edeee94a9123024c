/*
 * Builds what can be done with each file of a list and hands it to the components below by provide
 * and inject. The list passes in callbacks, and results from the server go back into its rows
 * through `replace` and `deleted`, after the answer has come. Running work is known by keys made
 * of the uuid: `list-item-` for refreshing, downloading and collaboration, `deleting-` for
 * removal. The one value shared for renaming is `renamed`, which holds a single file at a time.
 */
import { inject, provide, ref, type InjectionKey, type Ref } from 'vue'
import { answerTo, attempt } from '@/core/http/attempt'
import { confirmModal } from '@/core/notices/confirmModal'
import { notice } from '@/core/notices/notices'
import { addressOf } from '@/core/routing/navigation'
import { t } from '@/core/text/texts'
import { can } from '@/core/utils/can'
import { isMobile } from '@/core/utils/device'
import { wait, waitFor } from '@/core/utils/wait'
import { editorHandOff } from '@/features/login/shared/redirects'
import { changeCollaboration, deleteFile, getCloudFileDetails, type CloudFile } from '@/models/cloud/files'
import { nativeBridge } from '@/native/bridge/nativeBridge'
import { pressLink, handleDownload, handleLightboxOpening, saveFile } from '../shared/storedFiles'

interface List {
  openFolder: (folder: CloudFile) => void
  showDetails: (file: CloudFile) => void
  move: (file: CloudFile) => void
  /** has changed on the server */
  replace: (file: CloudFile) => void
  /** is gone from the server */
  deleted: (file: CloudFile) => void
  /** runs what asks the server about listed files */
  withFiles: <Result>(deed: () => Promise<Result>) => Promise<Result>
}

/**
 * Whatever is not exactly "FILE" counts as a folder, also a missing type.
 */
export const isFolder = ({ file_type }: Pick<CloudFile, 'file_type'>) => file_type !== 'FILE'
export const rowId = ({ uuid }: Pick<CloudFile, 'uuid'>) => `wrapper-${uuid}`
/** For whoever works by keyboard, and would begin anew at the top of the page. */
export const focusRow = (file: Pick<CloudFile, 'uuid'>) =>
  document.getElementById(rowId(file))?.querySelector<HTMLElement>('.file-row__name')?.focus()

const oneYear = 31_536_000

function createActions(list: List) {
  /** the file whose name is being changed */
  const renamed = ref<string>()
  const canShare = ref(false)
  // Stays false until the bridge has answered, and for good outside of mobile devices.
  if (isMobile()) void nativeBridge.canShare().then((can) => (canShare.value = can))

  /** Rights and addresses change; whoever acts on a file needs the present ones. */
  const refresh = async (file: CloudFile): Promise<CloudFile | undefined> => {
    const details = () => list.withFiles(() => getCloudFileDetails(Number(file.cloud_id), file.uuid))
    // Gives undefined when the request fails. The row then keeps its old data, and the caller must
    // not go on with it.
    const fresh = await answerTo(() => waitFor(`list-item-${file.uuid}`, details))
    if (fresh) list.replace(fresh)
    return fresh
  }

  // Handed to the download as its check. The fresh details go into the row first, so even a
  // refused download leaves the present rights showing.
  const mayOpen = (fresh: Partial<CloudFile>) => {
    list.replace(fresh as CloudFile)
    if (can('download', fresh)) return true
    notice({ type: 'error', text: t('settings.profile.no_user_permissions') })
    return false
  }

  function open(file: CloudFile) {
    // `remove` holds this key while its request runs, so a click on a row that is about to vanish
    // does nothing.
    if (wait.is(`deleting-${file.uuid}`)) return
    if (isFolder(file)) list.openFolder(file)
    else if (file.meta.has_image) void handleLightboxOpening(file)
    else void handleDownload(file, `list-item-${file.uuid}`, mayOpen)
  }

  function showRenamed(file: CloudFile) {
    list.replace(file)
    renamed.value = undefined
  }

  async function remove(file: CloudFile) {
    const isSure = await confirmModal({
      title: t(isFolder(file) ? 'cloud.item.delete_folder_confirmation' : 'cloud.item.delete_file_confirmation'),
      text: file.name ?? '',
      warning: isFolder(file) ? t('cloud.item.delete_folder_content') : undefined,
      okTitle: t('cloud.item.delete_file.submit'),
      cancelTitle: t('global.cancel'),
      okVariant: 'danger',
      okFocused: true,
    })
    if (!isSure) return
    const deletion = () => deleteFile(Number(file.cloud_id), [file.uuid])
    // A failed deletion leaves the row where it is, since `deleted` is called only after success.
    const isGone = await attempt(() => waitFor(`deleting-${file.uuid}`, deletion))
    if (isGone) list.deleted(file)
  }

  async function toggleCollaboration(file: CloudFile) {
    // The row changes only with the answer, so after a failure it still shows what held before.
    const changed = await answerTo(() => waitFor(`list-item-${file.uuid}`, () => changeCollaboration(file)))
    if (changed) list.replace(changed)
  }

  /** Office documents open in the editor of another server, in a window of its own. */
  function edit({ meta: { edit_uri = '', edit_access_token = '' } }: CloudFile) {
    const access = { edit_uri, edit_access_token, ttl: Date.now() + oneYear }
    pressLink({ href: addressOf(editorHandOff(access)), target: '_blank' })
  }

  return {
    renamed,
    canShare,
    refresh,
    open,
    showRenamed,
    remove,
    toggleCollaboration,
    edit,
    // Both take the addresses from the file as it was passed in and ask for no new ones. Whoever
    // needs present ones calls `refresh` before and passes its result.
    share: ({ name, meta }: CloudFile) => nativeBridge.share({ title: name ?? '', url: meta.uri ?? '' }),
    save: ({ name, meta }: CloudFile) => saveFile(meta.download_uri ?? '', name),
    showDetails: list.showDetails,
    move: list.move,
  }
}

type FileActions = ReturnType<typeof createActions>
const key: InjectionKey<FileActions> = Symbol('file actions')

/** What one can do with each file of a list. */
export function provideFileActions(list: List): { renamed: Ref<string | undefined> } {
  // Must run during the setup of the component that holds the list, as `provide` works only there.
  // `inject` looks at the ancestors alone, so that component itself gets `renamed` from the return
  // value.
  const actions = createActions(list)
  provide(key, actions)
  return actions
}
/**
 * Works only below a component that called `provideFileActions`. Elsewhere `inject` gives
 * undefined, which the exclamation mark hides from the type check.
 */
export const useFileActions = () => inject(key)!
