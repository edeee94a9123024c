export interface Breadcrumb {
  category: string
  message: string
  level: 'debug' | 'info' | 'warning' | 'error' | 'fatal'
}

/** Tells the makers what went wrong. None of it throws, and users see nothing of it. */
export const errorReporter = {
  addBreadcrumb: ({ category, message, level }: Breadcrumb) => console.debug(`[${level}] ${category}: ${message}`),
  throwError: (error: unknown) => console.error(error),
}
