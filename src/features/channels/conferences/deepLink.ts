import { settings } from '@/core/settings/settings'

/** The address that opens a conference in the meeting app. Android's browsers have their own form for that. */
export function deepLinkTo(link: string, usesAndroidBrowser: boolean): string {
  const { id } = settings.meetingApp
  const scheme = /^[a-z][a-z\d+.-]*:/i
  if (!usesAndroidBrowser) return link.replace(scheme, `${id}:`)
  return `intent://${link.replace(scheme, '').slice(2)}#Intent;scheme=${id};package=${id};end`
}
