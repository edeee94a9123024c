import type Swiper from 'swiper'
import { nextTick, onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import { TIME_GRID } from '@/core/settings/constants'
import { afterPaint } from '@/core/utils/afterPaint'
import { importAgain } from '@/core/utils/importAgain'
import { useListener } from '@/core/utils/useListener'

interface Wishes {
  /** the start of the page in the middle */
  page: () => string
  /** The user has gone one page on, or back. */
  turned: (step: 1 | -1) => void
  isFixed: () => boolean
}

/**
 * Lets the user swipe between the page in the middle and its neighbours. The first page stands before the carousel is
 * loaded; until then, and where it cannot be had, pages turn without a movement.
 */
export function useSwipes(frame: Readonly<Ref<HTMLElement | null>>, { page, turned, isFixed }: Wishes) {
  const hasNeighbours = ref(false)
  /** Nothing moves: what lies beside the screen may be left out of it, for the keyboard and for screen readers too. */
  const isResting = ref(false)
  let swiper: Swiper | undefined
  let isTurning = false
  /** what was pressed while a page was turning */
  let stepsLeft = 0

  let timer: ReturnType<typeof setTimeout>
  function move(): void {
    clearTimeout(timer)
    isResting.value = false
  }
  /** Once the new neighbour is drawn: it would cost the next swipe its first moment. */
  function rest(): void {
    clearTimeout(timer)
    timer = setTimeout(() => (isResting.value = true), 700)
  }

  let arrival = 0
  function arrive(step: 1 | -1) {
    isTurning = true
    // where nothing moves, the browser has yet to draw the page: one thing in each frame
    arrival = requestAnimationFrame(() => turned(step))
  }

  function goOn() {
    if (isTurning || !stepsLeft) return
    const step = stepsLeft > 0 ? 1 : -1
    stepsLeft -= step
    if (!swiper) return arrive(step)
    isTurning = true
    move()
    if (step > 0) swiper.slideNext()
    else swiper.slidePrev()
  }

  function turn(step: 1 | -1): void {
    stepsLeft += step
    goOn()
  }

  async function load(): Promise<void> {
    const { default: Carousel } = await importAgain(() => import('swiper'))
    if (!frame.value?.offsetWidth || swiper) return
    hasNeighbours.value = true
    await nextTick()
    const { DEFAULT_SWIPER_OPTIONS } = TIME_GRID
    swiper = new Carousel(frame.value, {
      ...DEFAULT_SWIPER_OPTIONS,
      // without a movement there is no end to wait for
      speed: matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : DEFAULT_SWIPER_OPTIONS.speed,
      // each page has the height of the grid
      autoHeight: false,
      initialSlide: 1,
      runCallbacksOnInit: false,
      on: {
        sliderFirstMove: move,
        touchEnd: rest,
        // what is pressed now comes after the page that the finger has sent on its way
        slideNextTransitionStart: () => void (isTurning = true),
        slidePrevTransitionStart: () => void (isTurning = true),
        slideNextTransitionEnd: () => arrive(1),
        slidePrevTransitionEnd: () => arrive(-1),
        // a page that is on its way while somebody turns the device would never arrive
        beforeResize: ({ animating, wrapperEl }) => animating && wrapperEl.dispatchEvent(new Event('transitionend')),
      },
    })
    rest()
  }
  // without a network it comes later
  const tryToLoad = () => void (swiper || isFixed() || load().catch(() => (hasNeighbours.value = false)))
  useListener(window, 'online', tryToLoad)

  // before the browser paints, else the wrong neighbour would show for a moment
  watch(
    page,
    () => {
      swiper?.updateSlides()
      swiper?.slideTo(1, 0, false)
      isTurning = false
      move()
      rest()
      if (!stepsLeft) return
      // the browser has to see the page in the middle, or nothing would move from there
      frame.value?.getBoundingClientRect()
      goOn()
    },
    { flush: 'post' },
  )
  let stop = () => {}
  onMounted(() => (stop = afterPaint(tryToLoad)))
  onBeforeUnmount(() => {
    stop()
    cancelAnimationFrame(arrival)
    clearTimeout(timer)
    swiper?.destroy(true, false)
  })

  return { hasNeighbours, isResting, turn }
}
