import type { Survey } from '@/api/replies/chat'

/** What a survey goes by. Those of the older kind, which have no list of questions, go by their uuid. */
export const surveyKey = ({ id, uuid, questions }: Pick<Survey, 'id' | 'uuid' | 'questions'>) => (questions ? id : uuid)
