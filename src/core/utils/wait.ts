import { shallowReactive } from 'vue'

/** What several components watch. Whatever only one asks for is told by its `useTask` or `useLoad`, and needs no name. */
export type Watched =
  | 'fetch messages history'
  | 'fetch messages init'
  | 'loading channels'
  | 'logout'
  | 'read-files'
  | `deleting-${string}`
  | `dropdown-${string}`
  | `list-item-${string}`
  | `voting-${string}`
  | `file-upload-item-${string}`

const running = shallowReactive(new Map<string, number>())

/** Says by name which long calls are running, so that loaders and buttons anywhere can tell. */
export const wait = {
  start: (key: Watched) => void running.set(key, (running.get(key) ?? 0) + 1),
  /** Of several calls under one key, the last to end frees it. */
  end(key: Watched) {
    const others = (running.get(key) ?? 0) - 1
    if (others > 0) running.set(key, others)
    else running.delete(key)
  },
  is: (key: Watched) => running.has(key),
}

/** Marks a key while the work runs, however it ends. */
export async function waitFor<Result>(key: Watched, work: () => Promise<Result>): Promise<Result> {
  wait.start(key)
  try {
    return await work()
  } finally {
    wait.end(key)
  }
}
