import { LeadsApi, type Activation } from '@/api/LeadsApi'
import type { SchoolReply } from '@/api/replies/people'
import { useSendOnce } from '@/core/http/sendOnce'

type Activated = Pick<SchoolReply, 'uuid'>

/** Activates the school of a lead. After a lost answer, the next try goes on with the school that there is by then. */
export function useActivateOnce(lead: string) {
  const findNamed = async (name: string) =>
    (await LeadsApi.getLeads({ params: { search: name } })).data.filter(
      (school) => school.has_kivo && school.name === name,
    )
  /** Schools of other towns may have the same name. These were there before. */
  const namesakes = new Map<string, string[]>()

  const activate = useSendOnce<Activated, [name: string, fields: Partial<Activation>]>(
    async (_, fields) => (await LeadsApi.postActivateLeadsById(lead, fields)).data,
    async (_, name) => (await findNamed(name)).find(({ uuid }) => !namesakes.get(name)!.includes(uuid)),
    // it is corrected where schools are
    (school) => Promise.resolve(school),
  )
  return async (name: string, fields: Partial<Activation>) => {
    if (!namesakes.has(name))
      namesakes.set(
        name,
        (await findNamed(name)).map(({ uuid }) => uuid),
      )
    return activate(name, fields)
  }
}
