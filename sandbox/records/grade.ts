export const GRADES = '5a 5b 5c 5d 6a 6b 6c 6d 7a 7b 7c 7d 8a 8b 8c 9a 9b 9c 10a 10b 10c 11a 11b 12a 12b'.split(' ')
export const gradeId = (name: string) => GRADES.indexOf(name) + 1

export function gradeRecord(id: number | null) {
  const shortcut = id && GRADES[id - 1]
  return shortcut ? { id, shortcut, name: shortcut, meta: { displayname: shortcut } } : null
}
