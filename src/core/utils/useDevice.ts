import { computed, onScopeDispose, ref } from 'vue'
import { isIOSDevice, isIpadOS, isMobile } from './device'

const mobileWidth = 768

/** What the present device is, and whether its window is as small as a phone's. */
export function useDevice() {
  const windowSize = ref(innerWidth)
  const measure = () => void (windowSize.value = innerWidth)
  addEventListener('resize', measure)
  onScopeDispose(() => removeEventListener('resize', measure))

  return {
    windowSize,
    hasMobileSize: computed(() => windowSize.value <= mobileWidth),
    isMobile: isMobile(),
    isIOSDevice: isIOSDevice(),
    isIpadOS: isIpadOS(),
  }
}
