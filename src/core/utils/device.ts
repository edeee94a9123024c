/** An iPad says that it is a Mac, but Macs have no touch screen. */
export const isIpadOS = () => navigator.maxTouchPoints > 2 && navigator.platform.includes('MacIntel')

export const isIOSDevice = () => (/iPad|iPhone|iPod/.test(navigator.userAgent) && !('MSStream' in window)) || isIpadOS()

/** A phone or a tablet. All of their browsers say so by one of these words. */
export const isMobile = () => /Mobi|Android|iPhone|iPad|iPod|Tablet/.test(navigator.userAgent) || isIpadOS()
