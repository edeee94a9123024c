import { tm } from '@/core/text/texts'

/** Something to download, or a button that copies the address of the school's sign-in. */
export interface MaterialFile {
  title: string
  description: string
  button_text: string
  button_link?: string
  button_variant?: string
}
interface Section {
  section_title: string
  files: MaterialFile[]
}

const icons = ['icon-info', 'icon-user-teacher', 'icon-user-parent', 'icon-monitor', 'icon-lock']

/** What an edition offers to its schools. Some have nothing yet. */
export function sectionsAt(path: string) {
  const list: unknown = tm(path)
  return (Array.isArray(list) ? (list as Section[]) : []).map((section, index) => ({ ...section, icon: icons[index] }))
}
