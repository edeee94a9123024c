import Bowser from 'bowser'

/** An iPad says that it is a Mac, but Macs have no touch screen. */
export const isIpadOS = () => navigator.maxTouchPoints > 2 && navigator.platform.includes('MacIntel')

export const isIOSDevice = () => (/iPad|iPhone|iPod/.test(navigator.userAgent) && !('MSStream' in window)) || isIpadOS()

/** A phone or a tablet. */
export const isMobile = () =>
  ['mobile', 'tablet'].includes(Bowser.getParser(navigator.userAgent || ' ').getPlatformType()) || isIpadOS()
