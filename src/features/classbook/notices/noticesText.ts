/*
 * Puts notices into one text: a title with the name and date, then a block for each notice, with
 * an empty line between blocks.
 */
import type { NoticeReply } from '@/api/replies/classbook'
import { t } from '@/core/text/texts'
import { d } from '@/core/utils/dates'

const texts = 'classbook.notices.export'

/**
 * Joining no users gives an empty text, so the no_users words take its place.
 */
const blockOf = ({ message, occurred_at, category, meta, users }: NoticeReply) =>
  t(`${texts}.notice_text`, {
    message,
    noticeOccurredAt: d.date_time(occurred_at),
    noticeCategory: category?.name ?? '',
    noticeDescription: meta.description ?? '',
    usersFullNames: users.map((user) => user.meta?.displayname).join(', ') || t(`${texts}.no_users`),
  })

/** Notices as a text for other programs. */
export const noticesText = (notices: readonly NoticeReply[], entityName: string): string =>
  t(`${texts}.notice_title`, { entityName, dateNow: d.date_time() }) + notices.map(blockOf).join('\n\n')
