import { ClassbookApi } from '@/api/ClassbookApi'
import { cacheHttp } from '@/core/http/cacheHttp'
import { currentRoute } from '@/core/routing/navigation'
import { settings } from '@/core/settings/settings'
import { isSingleEntity } from './singleEntity'

type Id = string | number

const urls = {
  grades: ClassbookApi.gradesByIdUrl,
  courses: ClassbookApi.coursesByIdUrl,
  users: ClassbookApi.usersByIdUrl,
}

const param = (name: string) => currentRoute()?.params[name] as string | undefined

/** A grade, course or user of a class book, or what it has of all. The address fills in what isn't given. */
export async function fetchEntity<Data>(kind: keyof typeof urls, id?: Id, classbookId?: Id): Promise<Data> {
  const shown = param('id') ?? ''
  const address = urls[kind](param('classbook') ?? classbookId ?? '', id ?? (isSingleEntity(shown) ? shown : ''))
  return (await cacheHttp<Data>(address, { timeout: settings.classbookTimeout })).data
}
