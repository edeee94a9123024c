import type { Message } from '@/models/chat/message'
import type { CloudFile } from '@/models/cloud/files'

/** How a message shows. A kind that we don't know has a bubble without content. */
export type DisplayType =
  | 'SURVEY'
  | 'NEWS'
  | 'CONFERENCE'
  | 'HINT'
  | 'MESSAGE'
  | 'IMAGE'
  | 'KNOCK'
  | 'VOICE'
  | 'FILE'
  | 'UPLOADING'
  | (string & {})

type Typed = Pick<Message, 'type' | 'target_type' | 'target' | 'unset_at'>

const carriers: Record<string, DisplayType> = { surveyForm: 'SURVEY', surveys: 'SURVEY', conferences: 'CONFERENCE' }

export const isImage = (file: Pick<CloudFile, 'type'>) => Boolean(file.type?.startsWith('image'))

/** How a message shows where it is quoted. Of a withdrawn one, no file is left. */
export function getQuoteType(
  { type, unset_at }: Pick<Typed, 'type' | 'unset_at'>,
  file?: Pick<CloudFile, 'type'> | null,
) {
  if (!file || unset_at) return type || 'MESSAGE'
  return isImage(file) ? 'IMAGE' : 'FILE'
}

export function getMessageType(message: Typed, file?: CloudFile): DisplayType {
  const { type, target_type, target, unset_at } = message
  if (target_type === 'news' && target) return 'NEWS'
  const carrier = carriers[target_type]
  if (carrier) return carrier
  if (type === 'HINT') return 'HINT'
  if (!file || unset_at) return type || 'MESSAGE'
  // a picture that was sent just now has its thumbnail a moment later
  if (isImage(file) && file.meta.has_thumbnail) return 'IMAGE'
  return type === 'KNOCK' || type === 'VOICE' ? type : 'FILE'
}
