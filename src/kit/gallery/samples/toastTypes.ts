/**
 * Lists the kinds of toast as literals, in fixed order.
 */
export const toastTypes = ['success', 'warn', 'error', 'neutral'] as const
