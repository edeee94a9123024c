import { path } from '@/core/http/path'
import { get, post, putEmpty } from './verbs'

export interface Article {
  id: number
  name: string
  answer: string
  related_to?: Article[]
  codename?: string
  main_category?: unknown
}

export interface Category {
  id: number
  name: string
  codename?: string
}

interface Help {
  categories?: Category[]
  articles?: Article[]
}

export interface Announcement {
  id: number
  name?: string
  title?: string
  content?: string
  created_at?: string
}

interface Feedback {
  type: 'feedback' | 'report' | 'help'
  content: string
  email?: string | null
  /** the subject */
  label?: string
  faq_link?: string
  category?: string
  /** kind of device */
  app_type?: string
  version?: string
  version_app?: string | null
  conference_uuid?: string
}

interface TimetableFeedback {
  lesson_id: string
  reason: string
  /** in English words, as `Date` writes it */
  date: string
  comment: string
  /** since the page was opened */
  seconds: number
  email: string | null
}

/** Help, feedback and what is new. */
export class SupportApi {
  static releaseNotesUrl = () => path`/services/support/releases`

  static faqUrl = () => path`/services/support/faq`
  static getFaq = get<Help>()(this.faqUrl)
  static faqSearchUrl = (search: string) => path`/services/support/faq?search=${search}`
  static getFaqSearch = get<Help>()(this.faqSearchUrl)
  static faqCategoryUrl = (category: string | number) => path`/services/support/faq?category=${category}`
  static getFaqCategory = get<Help>()(this.faqCategoryUrl)
  static faqCategorySearchUrl = (category: string | number, search: string) =>
    path`/services/support/faq?category=${category}&search=${search}`
  static getFaqCategorySearch = get<Help>()(this.faqCategorySearchUrl)
  static faqArticleUrl = (article: string | number) => path`/services/support/faq/article/${article}`
  static getFaqArticle = get<Article>()(this.faqArticleUrl)
  static faqArticleVoteUrl = (article: string | number, vote: 'up' | 'down') =>
    path`/services/support/faq/article/${article}/${vote}vote`
  static putFaqArticleVote = putEmpty<unknown>()(this.faqArticleVoteUrl)

  static feedbackUrl = () => path`/services/support/feedback`
  static postFeedback = post<Feedback, unknown>()(this.feedbackUrl)
  static feedbackNoEmailUrl = () => path`/services/support/feedback?no-email=true`
  static postFeedbackNoEmail = post<Feedback, unknown>()(this.feedbackNoEmailUrl)
  static feedbackTimetableUrl = () => path`/services/support/feedback-timetable`
  static postFeedbackTimetable = post<TimetableFeedback, unknown>()(this.feedbackTimetableUrl)

  static announcementLimitedUrl = () => path`/services/support/announcements?limit=3`
  static getAnnouncementLimited = get<{ articles?: Announcement[] }>()(this.announcementLimitedUrl)
  static announcementArticleUrl = (article: string | number) => path`/services/support/announcements/${article}`
  static getAnnouncementArticle = get<Announcement>()(this.announcementArticleUrl)
}
