/** Whether somebody can write there. */
export const isField = (element: EventTarget | null): boolean =>
  element instanceof Element && element.matches('input, textarea, select, [contenteditable]')
