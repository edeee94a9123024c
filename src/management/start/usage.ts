/*
 * Turns a school's statistics into four figures with explanations, and those into the address of a
 * mail. News and files are converted into an estimate of saved pages, based on the number of
 * pupils; messages and channels are only counted.
 */
import type { SchoolStatistics } from '@/api/replies/management'
import { language, mailText, textsOf } from '@/core/text/texts'

const { t, tc } = textsOf('management.start.cols')

/**
 * Reads the language on each call, so the separators follow a change of language.
 */
export const readable = (count: number) => new Intl.NumberFormat(language.value).format(count)

/** How many have an account, from "120/480". */
const allOf = (rate?: string) => Number(rate?.split('/')[1]) || 0

/** What a school has written and shared, and what that is good for. */
export function usage({ news, messages, channels, files, student_activation_rate }: SchoolStatistics) {
  const pupils = allOf(student_activation_rate)
  // Rounds only the final product: 10 news and 480 pupils give 0.8 × 480 = 384.
  const pages = (each: number) => readable(Math.round(each * pupils))
  return [
    { key: 'news', count: news, label: t('news'), explanation: t('news_tooltip', { data: pages(news * 0.08) }) },
    { key: 'chat', count: messages, label: t('chat'), explanation: t('chat_tooltip') },
    { key: 'channels', count: channels, label: t('channels'), explanation: t('channels_tooltip') },
    {
      key: 'cloud',
      count: files,
      label: t('cloud'),
      explanation: tc('cloud_tooltip', files, { data: pages(0.1 * files * 0.8) }),
    },
  ] as const
}

/** The address of a mail that tells others about it. */
export function mailTo(statistics: SchoolStatistics): string {
  // Taken by position, so the order in `usage` must stay as it is.
  const [news, chat, channels, cloud] = usage(statistics)
  return mailText('management.start.cols.share_statistics_mail_to', {
    count_news: news.count,
    count_chat: chat.count,
    count_cloud: cloud.count,
    count_channels: channels.count,
    news: news.explanation,
    chat: chat.explanation,
    cloud: cloud.explanation,
    channels: channels.explanation,
  })
}
