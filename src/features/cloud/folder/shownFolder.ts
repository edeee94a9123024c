import { readableName } from '@/core/utils/fileNames'
import type { LocationQueryRaw, LocationQueryValue, RouteLocationRaw, RouteParamValue } from 'vue-router'

/** The folder that an address is about. Without a uuid it is the top one. */
export interface ShownFolder {
  /** missing where the user still has to choose one */
  channelId?: number
  uuid?: string
  /** from the top of the cloud, such as "/Deutsch/Fabeln" */
  path: string
  /** It is a folder to hand things in, or lies in one. */
  isProtected: boolean
}

type Value = LocationQueryValue | LocationQueryValue[] | RouteParamValue | RouteParamValue[] | undefined
const textOf = (value: Value) => (typeof value === 'string' ? value : '')

export const readFolder = (values: Record<string, Value>): ShownFolder => ({
  channelId: Number(textOf(values['channel_id'])) || undefined,
  uuid: textOf(values['uuid']) || undefined,
  path: textOf(values['path']),
  isProtected: values['is_protected'] === 'true',
})

/** The names of the folders on the way down to this one. */
export const namesIn = (path: string) => readableName(path).split('/').filter(Boolean)

const placeOf = ({ path, isProtected }: ShownFolder): LocationQueryRaw => ({
  path: path || undefined,
  is_protected: isProtected ? 'true' : undefined,
})

export const folderRoute = (folder: ShownFolder, sort: LocationQueryRaw = {}): RouteLocationRaw =>
  folder.channelId
    ? {
        name: 'cloud-view',
        params: { channel_id: folder.channelId, uuid: folder.uuid ?? null },
        query: { ...sort, ...placeOf(folder) },
      }
    : { name: 'cloud-group-view' }

export type CreationRoute = 'cloud-create-file' | 'cloud-create-folder' | 'cloud-create-cloud-file'

/** Says in the address what is created where, so that a reload changes neither. */
export const creationRoute = (name: CreationRoute, folder: ShownFolder): RouteLocationRaw => ({
  name,
  query: { channel_id: folder.channelId, uuid: folder.uuid, ...placeOf(folder) },
})
