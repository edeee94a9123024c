import { computed, ref } from 'vue'
import { isIOSDevice, isIpadOS, isMobile } from './device'
import { useListener } from './useListener'

const mobileWidth = 768

/** What the present device is, and whether its window is as small as a phone's. */
export function useDevice() {
  const windowSize = ref(innerWidth)
  const measure = () => void (windowSize.value = innerWidth)
  useListener(window, 'resize', measure)

  return {
    windowSize,
    hasMobileSize: computed(() => windowSize.value <= mobileWidth),
    isMobile: isMobile(),
    isIOSDevice: isIOSDevice(),
    isIpadOS: isIpadOS(),
  }
}
