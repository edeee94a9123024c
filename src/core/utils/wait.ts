import { shallowReactive } from 'vue'

const running = shallowReactive(new Map<string, number>())

/** Says by name which long calls are running, so that loaders and buttons anywhere can tell. */
export const wait = {
  start: (key: string) => void running.set(key, (running.get(key) ?? 0) + 1),
  /** Of several calls under one key, the last to end frees it. */
  end(key: string) {
    const others = (running.get(key) ?? 0) - 1
    if (others > 0) running.set(key, others)
    else running.delete(key)
  },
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
