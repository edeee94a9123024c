/** Small screens leave a full modal scrolled down when its first field gets the focus. */
export const scrollToTop = () =>
  setTimeout(() => document.querySelector('.modal .modal-fullscreen-sm-down .modal-body')?.scrollTo(0, 0), 100)
