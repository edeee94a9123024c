import type { Survey, SurveyQuestion } from '@/api/replies/chat'
import { wait, waitFor } from '@/core/utils/wait'
import { getDetails, vote } from '@/models/chat/surveys'
import { answersOf, forgetAnswers, isFreetextQuestion, type Answers } from './answers'
import { surveyKey } from './surveyKey'
import { isAnswered } from './useSurveyState'

export const isVoting = (survey: Survey) => wait.is(`voting-${surveyKey(survey)}`)

/** What a vote says about the questions of a survey, in the order in which they were answered. */
export function votesFrom(answers: Answers, questions: SurveyQuestion[]) {
  return Object.keys(answers.selection.value).flatMap((uuid) => {
    const question = questions.find((candidate) => candidate.uuid === uuid)
    if (!question) return []
    const new_option = answers.ownAnswer(question)
    return {
      question_uuid: uuid,
      ...(!isFreetextQuestion(question) && { options: answers.givenOptions(question) }),
      ...(new_option !== undefined && { new_option }),
    }
  })
}

/** The same for a survey of the older kind. */
export function singleVoteFrom(answers: Answers, question: SurveyQuestion) {
  const options = answers.givenOptions(question)
  const name = answers.ownAnswer(question)
  const { uuid } = answers.ownRow(question)
  const new_options = [{ name, uuid, has_user_option: true, order: question.options.length + 1 }]
  return { ...(name !== undefined && { new_options }), ...(options.length && { options }) }
}

/** Sends a vote, and answers with the survey as it is then. What was chosen stays until the platform has it. */
export async function submitAnswer(survey: Survey, body: object): Promise<Survey | undefined> {
  if (isVoting(survey)) return
  const answers = answersOf(survey)
  const key = surveyKey(survey)
  const wasTried = answers.failed.value
  answers.failed.value = false
  try {
    const data = await waitFor(`voting-${key}`, async () => {
      // only the platform's answer may have been lost
      const known = wasTried && (await getDetails(key)).data
      return known && isAnswered(known) ? known : (await vote(key, body)).data
    })
    if (!data) return
    forgetAnswers(survey)
    return data
  } catch {
    // the client has said why; the card says that the answer was not sent
    answers.failed.value = true
  }
}
