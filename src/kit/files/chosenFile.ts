import { readableName } from '@/core/utils/fileNames'

/** A file that somebody chose, as the screens get it. */
export interface ChosenFile {
  id: number
  name: string
  /** the address of a preview: the content as a data URL, unless the file is too big or cannot be read */
  value: string
  size: number
  can_show_preview: boolean
  /** what to upload */
  origin: File
}

const mostMegabytes = 5

const read = (file: File) =>
  new Promise<string>((done) => {
    const reader = new FileReader()
    reader.onload = () => done(reader.result as string)
    reader.onerror = () => done('')
    reader.readAsDataURL(file)
  })

const isImage = ({ type }: File) => type.startsWith('image/')

async function preview(origin: File, isLight: boolean): Promise<string> {
  const megabytes = Number((origin.size / 1024 / 1024).toFixed(2))
  if (megabytes > mostMegabytes) return ''
  if (!isLight) return read(origin)
  return isImage(origin) ? URL.createObjectURL(origin) : ''
}

/** A light preview shows an image from where it lies, and keeps no copy in memory. Revoke its address after use. */
export async function chosenFile(origin: File, isLight = false): Promise<ChosenFile> {
  const value = await preview(origin, isLight)
  return {
    id: Math.floor(Math.random() * 10_000_000),
    name: readableName(origin.name),
    value,
    size: origin.size,
    can_show_preview: value.startsWith('data:image') || (isLight && value !== ''),
    origin,
  }
}

export const hasType = (name: string, types: string[]) =>
  types.some((type) => name.toLowerCase().endsWith(`.${type.toLowerCase()}`))
