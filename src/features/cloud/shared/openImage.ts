import 'photoswipe/style.css'
import PhotoSwipe from 'photoswipe'
import { t } from '@/core/text/texts'

/** Shows a picture over the page. The phone's back button closes it. */
export async function openImage(src: string, alt: string): Promise<void> {
  const image = new Image()
  image.src = src
  await image.decode()

  const viewer = new PhotoSwipe({
    dataSource: [{ src, alt, width: image.naturalWidth, height: image.naturalHeight }],
    bgOpacity: 0.9,
    tapAction: 'close',
    counter: false,
    closeTitle: t('global.close'),
  })
  const shown = new AbortController()
  const close = () => {
    shown.abort()
    viewer.close()
  }
  history.pushState(history.state, '')
  addEventListener('popstate', close, { signal: shown.signal })
  viewer.on('close', () => {
    if (!shown.signal.aborted) history.back()
    shown.abort()
  })
  viewer.init()
}
