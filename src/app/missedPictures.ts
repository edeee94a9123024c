import { useListener } from '@/core/utils/useListener'

/** A browser asks for a picture once. What the line did not bring comes when there is a network again. */
export function useMissedPictures(): void {
  useListener(window, 'online', () => {
    const missed = [...document.images].filter(({ complete, naturalWidth }) => complete && !naturalWidth)
    for (const picture of missed) picture.setAttribute('src', picture.src)
  })
}
