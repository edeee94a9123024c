import type { MonitorColumn, SubstitutionPart } from '@/api/replies/monitor'
import { textsOf } from '@/core/text/texts'

/** What schools see that have not chosen columns of their own. */
function usualColumns(): MonitorColumn[] {
  const { t } = textsOf('monitor.default_headers')
  return [
    { key: 'grades', title: t('grade.title'), group_by: true, style: 'width: 10%' },
    { key: 'hour', title: t('hour.title'), style: 'width: 5%' },
    { key: 'subjects', title: t('subject.title'), style: 'width: 15%' },
    { key: 'teachers', title: t('teacher.title'), style: 'width: 15%' },
    { key: 'bookables', title: t('bookable.title'), style: 'width: 20%' },
    { key: 'kind', title: t('kind.title'), style: 'width: 20%' },
    { key: 'comment', title: t('comment.title'), style: 'width: 15%' },
  ]
}

/** The first column groups the rows. Cards are called after it, so only the others stand inside. */
export function columnsOf({ settings, design }: Pick<SubstitutionPart, 'settings' | 'design'>) {
  const columns = settings?.columns?.length ? settings.columns : usualColumns()
  return { first: columns[0]!, headers: design === 'table' ? columns : columns.slice(1), isTable: design === 'table' }
}
export type Columns = ReturnType<typeof columnsOf>
