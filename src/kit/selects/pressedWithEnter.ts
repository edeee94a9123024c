/** Enter presses a button. Choices that look like buttons are radio buttons, which know only the space bar. */
export const pressedWithEnter = ({ currentTarget }: Event) => (currentTarget as HTMLElement).click()
