/** Small screens leave a full modal scrolled down when its first field gets the focus. */
export const scrollToTop = () =>
  setTimeout(() => {
    const body = document.querySelector('.modal .modal-fullscreen-sm-down .modal-body')
    if (body) body.scrollTop = 0
  }, 100)
