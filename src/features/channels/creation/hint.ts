const key = 'showCreateChannelHint'

/** Whether the user wants to read no more what a group is. */
export function isHintHidden(): boolean {
  try {
    return JSON.parse(localStorage.getItem(key) ?? 'false') === true
  } catch {
    return false
  }
}

export const hideHint = (isHidden: boolean) => localStorage.setItem(key, JSON.stringify(isHidden))
