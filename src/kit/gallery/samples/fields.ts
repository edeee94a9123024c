/**
 * Describes text fields for the gallery as plain data: what concerns the input itself stands under
 * input, what surrounds it stands beside that. Two lists use this shape, one of usable fields and
 * one of disabled ones.
 */
export interface Field {
  input: { size?: 'lg' | 'sm'; state?: boolean; disabled?: boolean }
  isLabelled?: boolean
  description?: string
  invalid?: string
  valid?: string
  /** shows this, whatever is typed into the others */
  value?: string
  placeholder?: string
  isFocused?: boolean
}
/**
 * These constants bear the names of the properties, so that the entries below can use the
 * shorthand.
 */
const description = 'Helper text.'
const invalid = 'Error text'
const valid = 'Success text'
const value = 'Simple Text'

/**
 * Large fields come first, then those without a size, then small ones. An error text comes with
 * state false and a success text with state true, but either state also occurs without its text.
 */
export const fields: Field[] = [
  { input: { size: 'lg' }, isLabelled: true, description, placeholder: 'Large placeholder' },
  { input: { size: 'lg' }, isLabelled: true, value },
  { input: { size: 'lg' }, description, placeholder: 'No label, focused' },
  { input: { size: 'lg' }, isFocused: true, placeholder: 'No label, focused' },
  { input: { size: 'lg', state: false }, isLabelled: true, invalid, placeholder: 'No label, focused' },
  { input: { size: 'lg', state: false }, isLabelled: true, value },
  { input: { size: 'lg', state: true }, valid, value },
  { input: { size: 'lg', state: true }, placeholder: 'Success input' },
  { input: {}, isLabelled: true, description, placeholder: 'Normal placeholder' },
  { input: { state: false }, isLabelled: true, invalid, placeholder: 'with error' },
  { input: { state: true }, valid, value },
  { input: {}, placeholder: 'md input without controls' },
  { input: { size: 'sm' }, isLabelled: true, description, placeholder: 'Normal placeholder' },
  { input: { size: 'sm', state: false }, isLabelled: true, invalid, placeholder: 'with error' },
  { input: { size: 'sm', state: true }, valid, value },
  { input: { size: 'sm' }, placeholder: 'md input without controls' },
]

/**
 * The first is marked as focused although it is disabled; the second has a value in place of a
 * placeholder.
 */
export const disabledFields: Field[] = [
  { input: { size: 'lg', disabled: true }, isFocused: true, placeholder: 'Disabled Placeholder' },
  { input: { disabled: true }, value: 'disabled input value' },
]
