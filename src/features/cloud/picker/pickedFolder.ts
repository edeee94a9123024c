import type { Channel } from '@/models/chat/channels'

/** Where something is to go. */
export interface PickedFolder {
  channel: Channel
  cloudId: number
  /** none for the top of the cloud */
  uuid?: string
  /** of the folder, or of the group at the top */
  name: string
  /** It is a folder to hand things in, or lies in one. */
  isProtected: boolean
}
