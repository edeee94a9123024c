import { isMobile } from '@/core/utils/device'

const ask = () => void Notification.requestPermission()

/** Asks at the next press whether we may tell the desktop: most browsers let a page ask only within one. */
export function askToNotify(): void {
  if (!('Notification' in window) || isMobile() || Notification.permission !== 'default') return
  document.addEventListener('click', ask, { once: true })
}
