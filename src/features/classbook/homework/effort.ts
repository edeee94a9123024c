import { t } from '@/core/text/texts'

/** Minutes of homework that the slider offers; nothing stands for "not said". */
export const EFFORTS = [null, 10, 20, 30, 45, 60, 90, 120] as const

/** where a new homework begins */
export const USUAL_EFFORT = 30

export const effortText = (effort: number | null) =>
  effort ? `${effort} min` : t('classbook.homework.create.effort_undefined')

/** The longer it takes, the louder: text and ground of its badge. */
export function effortColors(effort: number | null): [text: string, ground: string] {
  if (!effort) return ['gray-400', 'gray-100']
  if (effort <= 30) return ['success', 'success-light']
  return effort <= 60 ? ['orange-dark', 'orange-light'] : ['danger', 'danger-light']
}
