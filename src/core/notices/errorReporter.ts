export interface Breadcrumb {
  category: string
  message: string
  level: 'debug' | 'info' | 'warning' | 'error' | 'fatal'
}

/** The service that collects the reports. It is loaded when the application already runs. */
export interface ReportService {
  followUser: (id: number | undefined, slink: string | undefined) => void
  setTag: (name: string, value: string | null | undefined) => void
  addBreadcrumb: (breadcrumb: Breadcrumb) => void
  throwError: (error: Error) => void
}

const mostKept = 100
let kept: ((service: ReportService) => void)[] = []
let service: ReportService | undefined

function pass(entry: (service: ReportService) => void): void {
  if (service) return entry(service)
  kept = [...kept.slice(1 - mostKept), entry]
}

/** Everything reported so far is sent after. */
export function connectReports(to: ReportService): void {
  service = to
  kept.splice(0).forEach((entry) => entry(to))
}

const asError = (error: unknown): Error => {
  if (error instanceof Error) return error
  const { message } = Object(error) as { message?: unknown }
  return new Error(String(message ?? error))
}

/** Tells the makers what went wrong; users see nothing of it. No breadcrumb may carry a token. */
export const errorReporter = {
  /** Whom the reports name: only who has agreed to it, otherwise nobody. */
  followUser: (id?: number, slink?: string) => pass((to) => to.followUser(id, slink)),
  setTag: (name: string, value: string | null | undefined) => pass((to) => to.setTag(name, value)),
  addBreadcrumb: (breadcrumb: Breadcrumb) => pass((to) => to.addBreadcrumb(breadcrumb)),
  /** Takes an error, a text, or anything with a `message`. */
  throwError: (error: unknown) => {
    if (import.meta.env.DEV) console.error(error)
    pass((to) => to.throwError(asError(error)))
  },
}
