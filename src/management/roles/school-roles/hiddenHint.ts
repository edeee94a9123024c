/** Where the browser remembers who no longer wants to hear that others have the role. */
export const HIDDEN_HINT = 'hide-edit-role-hint'
export const isHintHidden = () => localStorage.getItem(HIDDEN_HINT) === 'true'
