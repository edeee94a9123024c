import { t } from '@/core/text/texts'

/** Whether an address leads out of the application. One that is no absolute address stays inside. */
export function isExternal(address: string): boolean {
  try {
    return new URL(address).host !== new URL(t('global.app_url_full')).host
  } catch {
    return false
  }
}
