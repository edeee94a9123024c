import 'photoswipe/style.css'
import PhotoSwipe from 'photoswipe'
import { t } from '@/core/text/texts'

interface Picture {
  src: string
  alt: string
}

/** The viewer has to know how big a picture is. */
async function measured({ src, alt }: Picture) {
  const image = new Image()
  image.src = src
  await image.decode()
  return { src, alt, width: image.naturalWidth, height: image.naturalHeight }
}

/** Shows pictures over the page, beginning with one of them. The phone's back button closes them. */
export async function openImages(pictures: readonly Picture[], index = 0): Promise<void> {
  const first = await measured(pictures[index]!)
  const viewer = new PhotoSwipe({
    // the others are measured while one looks at the first
    dataSource: pictures.map((picture, at) => (at === index ? first : { ...picture, width: 4, height: 3 })),
    index,
    bgOpacity: 0.9,
    tapAction: 'close',
    counter: pictures.length > 1,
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
  viewer.element?.setAttribute('aria-label', first.alt || t('chats.message.hints.image'))

  pictures.forEach(async (picture, at) => {
    if (at === index) return
    const data = await measured(picture).catch(() => undefined)
    if (!data || shown.signal.aborted) return
    ;(viewer.options.dataSource as object[])[at] = data
    viewer.refreshSlideContent(at)
  })
}

export const openImage = (src: string, alt: string) => openImages([{ src, alt }])
