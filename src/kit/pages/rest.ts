let timer: ReturnType<typeof setTimeout> | undefined

/** The second press of an impatient user must not hit what has just taken the place of the button. */
export function rest(): void {
  const { classList } = document.documentElement
  clearTimeout(timer)
  classList.add('resting')
  timer = setTimeout(() => classList.remove('resting'), 400)
}
