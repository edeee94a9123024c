import { ref } from 'vue'
import { isIOSDevice, isIpadOS, isMobile } from './device'
import { textScale } from './textSize'
import { useListener } from './useListener'

/** Large text needs a wider window, as it does in the styles, whose breakpoints are in `em`. */
export const isSmallWindow = () => innerWidth / textScale() <= 768

/** What the present device is, and whether its window is as small as a phone's. */
export function useDevice() {
  const hasMobileSize = ref(isSmallWindow())
  const measure = () => void (hasMobileSize.value = isSmallWindow())
  useListener(window, 'resize', measure)

  return {
    hasMobileSize,
    isMobile: isMobile(),
    isIOSDevice: isIOSDevice(),
    isIpadOS: isIpadOS(),
  }
}
