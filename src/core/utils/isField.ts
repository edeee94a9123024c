/** Whether somebody can write there. */
export const isField = (element: EventTarget | null): boolean =>
  element instanceof Element && element.matches('input, textarea, select, [contenteditable]')

/** Whether a key writes a character there. Boxes to tick take none. */
export const isTextField = (element: EventTarget | null): boolean =>
  isField(element) && !(element as Element).matches('[type="checkbox"], [type="radio"], [type="range"]')
