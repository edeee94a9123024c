/** A file that somebody chose, as the screens get it. */
export interface ChosenFile {
  id: number
  name: string
  /** the content as a data URL, unless the file is too big for a preview or cannot be read */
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

export async function chosenFile(origin: File): Promise<ChosenFile> {
  const megabytes = Number((origin.size / 1024 / 1024).toFixed(2))
  const value = megabytes > mostMegabytes ? '' : await read(origin)
  return {
    id: Math.floor(Math.random() * 10_000_000),
    name: origin.name,
    value,
    size: origin.size,
    can_show_preview: value.startsWith('data:image'),
    origin,
  }
}

export const hasType = (name: string, types: string[]) =>
  types.some((type) => name.toLowerCase().endsWith(`.${type.toLowerCase()}`))
