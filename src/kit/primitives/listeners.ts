/** Whether the caller of a component listens to it. It must not declare the event, else it is not among these. */
export const hasListener = (attrs: Record<string, unknown>) =>
  Object.entries(attrs).some(([name, value]) => value && /^on[A-Z]/.test(name))
