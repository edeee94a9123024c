/*
 * Builds the entries for all three kinds in one go, and allOf picks the one of its kind. The same
 * count ends up under another field in each: subtitle, name or users_count.
 */
import { CLASSBOOK_ALL_IDS } from '@/core/settings/constants'
import { t } from '@/core/text/texts'

/** What a class book shows for "all grades", "all users" and "all courses". */
export function classbookAllEntities(count: number, label?: string) {
  // Only undefined leads to the "every" texts; an empty label still counts as given.
  const displayname = (kind: 'users' | 'courses' | 'grades') =>
    label === undefined ? t(`classbook.entities.every.${kind}`) : `${t('classbook.entities.all')} ${label}`
  // the kinds have words for many only
  const counted = (kind: 'users' | 'courses' | 'grades') =>
    count === 1 ? '' : t('classbook.entities.counted', { count, kind: t(`classbook.entities.${kind}`) })
  // With a count of 1 these fields hold an empty text, while 0 still gets its words.
  return {
    users: {
      id: CLASSBOOK_ALL_IDS.allUsers,
      iconClass: 'icon-group type-student type-student-light-bg sm icon circle',
      meta: { displayname: displayname('users'), subtitle: counted('users') },
    },
    courses: {
      id: CLASSBOOK_ALL_IDS.allCourses,
      meta: {
        shortname: t('classbook.entities.all'),
        displayname: displayname('courses'),
        name: counted('courses'),
      },
    },
    grades: {
      id: CLASSBOOK_ALL_IDS.allGrades,
      meta: { displayname: displayname('grades'), users_count: counted('grades'), color: 'primary' },
    },
  }
}
