import type { NewsFile } from '@/api/replies/news'
import type { News } from '@/models/news/news'

const isImage = ({ type }: NewsFile) => Boolean(type?.startsWith('image'))

/** Pictures show themselves, other files stand in rows. */
export function filesOf({ attachments, preview }: Pick<News, 'attachments' | 'preview'>) {
  const cover = typeof preview === 'string' ? null : preview
  const images = attachments.filter(isImage)
  const isCoverOnly = images.length === 1 && images[0]!.uuid === cover?.uuid
  return {
    cover,
    /** the title picture first, which may not be among the attachments */
    set: cover ? [cover, ...images.filter(({ uuid }) => uuid !== cover.uuid)] : images,
    gallery: isCoverOnly ? [] : images,
    files: attachments.filter((file) => !isImage(file)),
  }
}
