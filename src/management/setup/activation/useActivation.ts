import { LeadsApi, type Activation } from '@/api/LeadsApi'
import type { SchoolReply } from '@/api/replies/people'
import { ifPossible } from '@/core/http/attempt'
import { showMessages } from '@/core/http/messages'

type Activated = Pick<SchoolReply, 'uuid'>

/**
 * Activates the school of a lead. What got there without an answer is refused when it is sent again, which browsers do by
 * themselves. So after each failure it goes on with the new school, if there is one.
 */
export function useActivation(lead: string) {
  const findNamed = async (name: string) =>
    (await LeadsApi.getLeads({ params: { search: name } })).data.filter(
      (school) => school.has_kivo && school.name === name,
    )
  /** Schools of other towns may have the same name. These were there before, by the names that were tried. */
  const namesakes = new Map<string, string[]>()

  async function findNew(): Promise<Activated | undefined> {
    for (const [name, before] of namesakes) {
      const found = (await findNamed(name)).find(({ uuid }) => !before.includes(uuid))
      if (found) return found
    }
    return undefined
  }

  return async (name: string, fields: Partial<Activation>): Promise<Activated> => {
    if (!namesakes.has(name))
      namesakes.set(
        name,
        (await findNamed(name)).map(({ uuid }) => uuid),
      )
    try {
      const { data, meta } = await LeadsApi.postActivateLeadsById(lead, fields, { showMessages: false })
      showMessages(meta, {})
      return data
    } catch (failure) {
      const found = await ifPossible(findNew)
      if (!found) throw failure
      return found
    }
  }
}
