import type { MessageReply } from '@/api/replies/chat'

/** Who wrote a message that is quoted. */
export function nameOf({ user }: Pick<MessageReply, 'user'>): string {
  const { meta, firstname = '', lastname = '' } = user ?? {}
  return meta?.displayname || `${firstname} ${lastname}`.trim()
}
