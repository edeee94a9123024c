export interface ButtonLook {
  /** "primary", "link", "outline-primary" and so on */
  variant?: string
  size?: string
  pill?: boolean
}

/** The classes that make an element look like a button of the control kit, whose own button is too big for first pages. */
export const buttonClasses = ({ variant = 'secondary', size = 'md', pill }: ButtonLook) => [
  'btn',
  `btn-${variant}`,
  { [`btn-${size}`]: size !== 'md', 'rounded-pill': pill },
]
