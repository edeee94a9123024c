/** What a page that is also a step of the wizard for new schools tells it: whether it may go on. */
export interface StepState {
  nav: 'blockNext'
  value: boolean
}
