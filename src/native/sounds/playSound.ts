import { t } from '@/core/text/texts'
import { isMobile } from '@/core/utils/device'

const files = {
  message_received: 'sfx-notification.m4a',
  message_sent: 'sfx-sent.m4a',
}

/** Phones have sounds of their own. What the browser refuses to play stays silent; Safari's users learn once why. */
export function playSound(key: keyof typeof files): void {
  if (isMobile()) return
  const sound = new Audio(`/sound/${files[key]}`)
  sound.volume = 0.8
  // some browsers play after a click only; one that bubbled would close open menus
  document.body.dispatchEvent(new MouseEvent('click', { bubbles: false }))
  // older browsers give no promise
  Promise.resolve(sound.play()).catch(explainOnce)
}

function explainOnce() {
  const isSafari = /^((?!chrome|android).)*safari/i.test(navigator.userAgent)
  if (!isSafari || localStorage.getItem('playSoundForSafari')) return
  localStorage.setItem('playSoundForSafari', 'true')
  alert(t('global.autoplay'))
}
