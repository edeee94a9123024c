import { shallowReactive } from 'vue'

const running = shallowReactive(new Set<string>())

/** Says by name which long calls are running, so that loaders and buttons anywhere can tell. */
export const wait = {
  start: (key: string) => void running.add(key),
  end: (key: string) => void running.delete(key),
  is: (key: string) => running.has(key),
}

/** Marks a key while the work runs, however it ends. */
export async function waitFor<Result>(key: string, work: () => Promise<Result>): Promise<Result> {
  wait.start(key)
  try {
    return await work()
  } finally {
    wait.end(key)
  }
}
