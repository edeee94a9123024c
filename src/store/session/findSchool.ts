import { GeneralApi } from '@/api/GeneralApi'
import type { SchoolReply } from '@/api/replies/people'
import type { Reply } from '@/core/http/http'

const running = new Map<string, Promise<Reply<SchoolReply | null>>>()

/** The school of a short link. Whoever asks while the question is on its way shares the answer. */
export function findSchool(slink: string): Promise<Reply<SchoolReply | null>> {
  const found = running.get(slink) ?? GeneralApi.getFindSchools({ params: { slink } })
  running.set(slink, found)
  return found.finally(() => running.delete(slink))
}
