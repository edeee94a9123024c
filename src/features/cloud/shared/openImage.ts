import 'photoswipe/style.css'
import PhotoSwipe from 'photoswipe'
import { notice } from '@/core/notices/notices'
import { coverPage } from '@/core/routing/covers'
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

type Measured = Awaited<ReturnType<typeof measured>>

let opening = false

/** Shows pictures over the page, beginning with one of them. The phone's back button closes them. */
export async function openImages(pictures: readonly Picture[], index = 0): Promise<void> {
  if (opening || document.querySelector('.pswp')) return
  opening = true
  // a window keeps the keyboard inside of itself, so its pictures have to stand there too
  const place = document.activeElement?.closest<HTMLElement>('[role="dialog"]') ?? document.body
  const first = await measured(pictures[index]!).catch(() => undefined)
  opening = false
  if (first) show(pictures, index, first, place)
  else notice({ type: 'error', title: t('ui.connection_lost.header'), text: t('ui.connection_lost.check_internet') })
}

function show(pictures: readonly Picture[], index: number, first: Measured, place: HTMLElement) {
  const viewer = new PhotoSwipe({
    // the others are measured while one looks at the first
    dataSource: pictures.map((picture, at) => (at === index ? first : { ...picture, width: 4, height: 3 })),
    index,
    appendToEl: place,
    bgOpacity: 0.9,
    tapAction: 'close',
    escKey: false,
    counter: pictures.length > 1,
    closeTitle: t('global.close'),
  })
  const shown = new AbortController()
  const { signal } = shown
  const uncovered = coverPage(() => viewer.close())
  viewer.on('close', () => {
    uncovered()
    shown.abort()
  })
  // the window below would hear of the key too, and close
  const escape = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return
    event.stopPropagation()
    viewer.close()
  }
  addEventListener('keydown', escape, { signal, capture: true })
  viewer.init()
  viewer.element?.setAttribute('aria-label', first.alt || t('chats.message.hints.image'))

  pictures.forEach(async (picture, at) => {
    if (at === index) return
    const data = await measured(picture).catch(() => undefined)
    if (!data || signal.aborted) return
    ;(viewer.options.dataSource as object[])[at] = data
    viewer.refreshSlideContent(at)
  })
}

export const openImage = (src: string, alt: string) => openImages([{ src, alt }])
