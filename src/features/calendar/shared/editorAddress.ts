import type { Router } from 'vue-router'
import { closeWindow, leaveWindowPage, openWindow } from '@/core/routing/addressWindow'

const pages = ['event-locations', 'event-categories', 'event-participants'] as const
export type EditorPage = (typeof pages)[number]

export const pageOf = (query: object) => pages.find((page) => page in query)

/** Opens the editor over the present screen, with a stored event or a new one. */
export const openEditor = (router: Router, id?: number) =>
  openWindow(router, {
    // what the screen or an earlier address says of another event
    ...Object.fromEntries(pages.map((page) => [page, undefined])),
    'event-creation': 'true',
    id,
  })
export const openEditorPage = (router: Router, page: EditorPage) => openWindow(router, { [page]: 'true' })
export const leaveEditorPage = (router: Router) => leaveWindowPage(router, ...pages)
export const closeEditor = (router: Router) => closeWindow(router, 'event-creation', 'id', ...pages)
