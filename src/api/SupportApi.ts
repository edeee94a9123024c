/*
 * Fetches help articles and announcements, gives the address of the release notes, and sends
 * feedback. Help is found as a whole, by category, by search text or by both; these calls share
 * the reply type `Help`, whose short entries carry the id that `getFaqArticle` needs for the full
 * text. Feedback has a general address, a variant with `no-email=true` and one for timetables.
 */
import { path } from '@/core/http/path'
import { get, post, putEmpty } from './verbs'

export interface ArticleEntry {
  id: number
  name: string
}

export interface Article extends ArticleEntry {
  /** as HTML */
  answer: string
  /**
   * Entries without their answers; the text of each has to be loaded by its `id`.
   */
  related_to?: ArticleEntry[]
  /** its public address */
  url?: string
  codename?: string
  /** the topic that a question about it belongs to */
  main_category?: string
}

export interface Category {
  id: number
  name: string
  codename?: string
}

/**
 * Both lists are optional, so a caller has to allow for a missing one as well as for an empty one.
 */
export interface Help {
  categories?: Category[]
  articles?: ArticleEntry[]
}

/** What is new in the application. */
export interface ReleaseNote {
  id: number
  name: string
  description: string
  /** as HTML */
  answer: string
}

/** What the platform's makers want schools to know. */
interface Announcement {
  id: number
  updated_at: string
  /** its beginning */
  answer_sample: string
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
  /**
   * The vote is joined to the word that follows it: "up" gives `upvote`, "down" gives `downvote`.
   * Renaming the values of the type would therefore change the address.
   */
  static faqArticleVoteUrl = (article: string | number, vote: 'up' | 'down') =>
    path`/services/support/faq/article/${article}/${vote}vote`
  static putFaqArticleVote = putEmpty()(this.faqArticleVoteUrl)

  static feedbackUrl = () => path`/services/support/feedback`
  static postFeedback = post<Feedback>()(this.feedbackUrl)
  /**
   * Differs from `feedbackUrl` in the fixed parameter alone. The body has the same type, and
   * leaving out `email` there doesn't switch to this address.
   */
  static feedbackNoEmailUrl = () => path`/services/support/feedback?no-email=true`
  static postFeedbackNoEmail = post<Feedback>()(this.feedbackNoEmailUrl)
  static feedbackTimetableUrl = () => path`/services/support/feedback-timetable`
  static postFeedbackTimetable = post<TimetableFeedback>()(this.feedbackTimetableUrl)

  /**
   * The limit is part of the address, so a caller can't ask for more than 3 through an argument.
   */
  static announcementLimitedUrl = () => path`/services/support/announcements?limit=3`
  /**
   * The entries hold a sample of the text; the whole answer comes from `getAnnouncementArticle`,
   * by `id`.
   */
  static getAnnouncementLimited = get<{ articles?: Announcement[] }>()(this.announcementLimitedUrl)
  static announcementArticleUrl = (article: string | number) => path`/services/support/announcements/${article}`
  static getAnnouncementArticle = get<{ name: string; answer: string }>()(this.announcementArticleUrl)
}
