/*
 * Saves, finds and removes text templates for news. Saving sends just title and content, and the
 * reply is a whole template with the uuid that `deleteNewsTemplatesById` needs. Lists are loaded
 * either up to a limit or by page and search text.
 */
import { path } from '@/core/http/path'
import { del, get, post } from './verbs'

/** A text that an author keeps for further news. */
export interface NewsTemplate {
  uuid: string
  title: string
  content: string
  updated_at: string
}

export class NewsTemplatesApi {
  static newsTemplatesUrl = () => path`/news-templates`
  static postNewsTemplates = post<Pick<NewsTemplate, 'title' | 'content'>, NewsTemplate>()(this.newsTemplatesUrl)
  static newsTemplatesByIdUrl = (id: string) => path`/news-templates/${id}`
  static deleteNewsTemplatesById = del()(this.newsTemplatesByIdUrl)
  static newsTemplatesLimitUrl = (limit: number) => path`/news-templates?limit=${limit}`
  static getNewsTemplatesLimit = get<NewsTemplate[]>()(this.newsTemplatesLimitUrl)
  /**
   * Page 2 with the search "trip" ends in `?page=2&search=trip`.
   */
  static newsTemplatesPaginatedSearchUrl = (page: number, search: string) =>
    path`/news-templates?page=${page}&search=${search}`
  static getNewsTemplatesPaginatedSearch = get<NewsTemplate[]>()(this.newsTemplatesPaginatedSearchUrl)
}
