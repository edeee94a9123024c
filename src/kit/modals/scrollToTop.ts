/** Small screens leave a full modal scrolled down when its first field gets the focus. */
export function scrollToTop(): void {
  const body = document.querySelector('.modal .modal-fullscreen-sm-down .modal-body')
  setTimeout(() => body && (body.scrollTop = 0), 100)
}
