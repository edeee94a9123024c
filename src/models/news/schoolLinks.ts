import { MiscApi } from '@/api/MiscApi'
import { SchoolApi } from '@/api/SchoolApi'
import type { LinkReply } from '@/api/replies/news'
import { removeStored } from '@/core/http/cacheHttp'
import { mySchool } from '@/models/people/me'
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

async function fetchList(user: User, list: 'links' | 'partners'): Promise<void> {
  const school = schoolOf(user)
  if (school) await syncEntityFromCache(schoolLinks, SchoolApi.schoolLinksUrl(school.uuid, list), 'uuid')
}

export const fetchLinksBySchool = (user: User) => fetchList(user, 'links')
export const fetchPartnerLinksBySchool = (user: User) => fetchList(user, 'partners')

export async function fetchAllLinksBySchool(user: User): Promise<void> {
  await fetchPartnerLinksBySchool(user)
  await fetchLinksBySchool(user)
}

export async function deleteLink({ uuid }: Pick<SchoolLink, 'uuid'>): Promise<void> {
  await MiscApi.deleteMiscLinksById(uuid)
  schoolLinks.delete(uuid)
  if (mySchool.value) await removeStored(SchoolApi.schoolLinksUrl(mySchool.value.uuid, 'links'), uuid)
}

export async function create(link: Partial<SchoolLink>) {
  const reply = await MiscApi.postMiscLinks(link)
  schoolLinks.insertOrUpdate(reply.data)
  return reply
}

export async function updateById(link: Partial<SchoolLink> & Pick<SchoolLink, 'uuid'>) {
  const reply = await MiscApi.putMiscLinksById(link.uuid, link)
  schoolLinks.insertOrUpdate(reply.data)
  return reply
}
