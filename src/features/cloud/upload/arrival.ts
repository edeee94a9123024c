import { shallowRef } from 'vue'
import type { CloudFile } from '@/models/cloud/files'
import type { ListedFolder } from '../list/useFileList'

/** What an upload has brought last, and where. Whoever dropped it may have gone through other folders meanwhile. */
export const arrival = shallowRef<{ folder: ListedFolder; files: readonly CloudFile[] }>()
