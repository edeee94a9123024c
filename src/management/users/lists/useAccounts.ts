import type { AccountRow } from '@/api/replies/management'
import { t, tc } from '@/core/text/texts'
import { d } from '@/core/utils/dates'
import type { Column } from '@/kit/lists/column'
import { usePagedList } from '@/kit/lists/usePagedList'

/** One of the lists of accounts that are about to go or have gone, by an address that has a query already. */
export const useAccounts = (url: string) => usePagedList<AccountRow>({ url: `${url}&order-by=&order-dir=asc&` })

/** Who has never registered may have no names, only a code. */
const named = (names: string[], between: string) => names.filter(Boolean).join(between) || t('global.activation_code')

/** Whom a question is about: no other one by mistake. */
export const nameOf = ({ firstname, lastname }: AccountRow) => named([firstname, lastname], ' ')

/** as lists are sorted */
export const surnameFirst = ({ firstname, lastname }: AccountRow) => named([lastname, firstname], ', ')

const fields = 'management.management_users.fields'

export const deletedAt = (): Column<AccountRow> => ({
  key: 'deleted_at',
  label: t(`${fields}.deleted_at`),
  text: ({ meta }) => meta.deleted_at && d.date_yearlong(meta.deleted_at),
})

export const daysUntilDeletion = (): Column<AccountRow> => ({
  key: 'days_until_deletion',
  label: t(`${fields}.days_until_deletion`),
  text: ({ meta: { days_until_deletion: days } }) =>
    typeof days === 'number' ? `${days} ${tc('global.days', days)}` : '',
})
