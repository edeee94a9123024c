import type { Survey } from '@/api/replies/chat'
import { answerTo } from '@/core/http/attempt'
import { confirmModal } from '@/core/notices/confirmModal'
import { textsOf } from '@/core/text/texts'
import { endVoting } from '@/models/chat/surveys'
import { surveyKey } from './surveyKey'

/** Ends a survey for everybody, if the user is sure. Answers with the survey as it is then. */
export async function endSurvey(survey: Survey): Promise<Survey | null | undefined> {
  const { t } = textsOf('survey.confirm_delete')
  const isSure = await confirmModal({ title: t('title'), okTitle: t('submit_btn'), cancelTitle: t('cancel_btn') })
  if (!isSure) return undefined
  const reply = await answerTo(() => endVoting(surveyKey(survey)))
  return reply?.data
}
