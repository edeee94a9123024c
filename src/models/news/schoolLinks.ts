import { MiscApi } from '@/api/MiscApi'
import { SchoolApi } from '@/api/SchoolApi'
import type { LinkReply } from '@/api/replies/news'
import { removeStored, upsertStored } from '@/core/http/cacheHttp'
import { me, mySchool } from '@/models/people/me'
import { schoolOf, type User } from '@/models/people/users'
import { Records } from '@/models/records/records'
import { by } from '@/models/records/SortedList'
import { syncEntityFromCache } from '@/models/records/syncEntityFromCache'

export type SchoolLink = LinkReply

/** The links that a school offers, its own and those of partners, in their order. */
export const schoolLinks = new Records<SchoolLink>({
  name: 'schoolLinks',
  key: 'uuid',
  blank: () => ({
    uuid: '',
    school_id: null,
    partner_uuid: '',
    filters: [],
    name: null,
    description: null,
    link: null,
    order: 0,
    clicks: 0,
    type: null,
    color: null,
    deleted_at: 0,
    created_at: 0,
    updated_at: 0,
  }),
  order: by('order'),
})

const lists = ['links', 'partners'] as const

async function fetchList(user: User, list: (typeof lists)[number]): Promise<void> {
  const school = schoolOf(user)
  if (school) await syncEntityFromCache(schoolLinks, SchoolApi.schoolLinksUrl(school.uuid, list), 'uuid')
}

export const fetchLinksBySchool = (user: User) => fetchList(user, 'links')
export const fetchPartnerLinksBySchool = (user: User) => fetchList(user, 'partners')

/** What partners offer and what the school itself has: without the one list, there is still the other. */
export async function fetchAllLinksBySchool(user: User): Promise<void> {
  await Promise.all([fetchPartnerLinksBySchool(user), fetchLinksBySchool(user)])
}

/** Also in the stored list, which shows first at the next visit. */
async function keep(links: SchoolLink[]): Promise<void> {
  schoolLinks.insertOrUpdate(links)
  const school = mySchool.value
  if (!school) return
  for (const link of links)
    await upsertStored(SchoolApi.schoolLinksUrl(school.uuid, link.partner_uuid ? 'partners' : 'links'), link)
}
async function keepOne(link: SchoolLink): Promise<SchoolLink> {
  await keep([link])
  return link
}

export const create = async (link: Partial<SchoolLink>) => keepOne((await MiscApi.postMiscLinks(link)).data)

/** As the platform has it now, unless somebody has deleted it. */
export async function fetchLink(uuid: string): Promise<SchoolLink | undefined> {
  if (me.value) await fetchLinksBySchool(me.value)
  return schoolLinks.find(uuid) ?? undefined
}

/** A link of this name and address, if the platform has got one since only the `known` ones were there. */
export async function findNew(
  { name, link }: Partial<SchoolLink>,
  known: readonly SchoolLink[],
): Promise<SchoolLink | undefined> {
  if (me.value) await fetchLinksBySchool(me.value)
  const before = known.map(({ uuid }) => uuid)
  return schoolLinks.all().find((other) => other.name === name && other.link === link && !before.includes(other.uuid))
}

export const updateById = async (link: Partial<SchoolLink> & Pick<SchoolLink, 'uuid'>) =>
  keepOne((await MiscApi.putMiscLinksById(link.uuid, link)).data)

export const reorder = async (links: readonly SchoolLink[]) =>
  keep((await MiscApi.putMiscLinksReorder(links.map(({ uuid }) => uuid))).data)

export async function deleteLink({ uuid }: Pick<SchoolLink, 'uuid'>): Promise<void> {
  await MiscApi.deleteMiscLinksById(uuid)
  schoolLinks.delete(uuid)
  const school = mySchool.value
  if (school) for (const list of lists) await removeStored(SchoolApi.schoolLinksUrl(school.uuid, list), uuid)
}
