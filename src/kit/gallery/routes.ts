/*
 * Gives the samples of the design system their addresses. Each component is imported by a
 * function, so its code loads only when somebody goes there. The single pages become children of
 * one wrapper, while the whole screens stand beside it and are drawn without it.
 */
import type { RouteRecordRaw } from 'vue-router'

/**
 * A key here serves as path and as name: colors makes /design-system/colors, named
 * design-system-colors. Renaming a key changes both.
 */
const pages = {
  typography: () => import('./pages/Typography.vue'),
  inputs: () => import('./pages/Inputs.vue'),
  controls: () => import('./pages/Controls.vue'),
  colors: () => import('./pages/Colors.vue'),
  toggles: () => import('./pages/Toggles.vue'),
  badges: () => import('./pages/Badges.vue'),
  navigations: () => import('./pages/Navigations.vue'),
  cells: () => import('./pages/Cells.vue'),
  toasts: () => import('./pages/Toasts.vue'),
  lists: () => import('./pages/Lists.vue'),
  grids: () => import('./pages/Grids.vue'),
  icons: () => import('./pages/Icons.vue'),
  modals: () => import('./pages/Modals.vue'),
}

/** Every widget in all its states. No menu leads here; developers know the address. */
export const designSystemRoutes: RouteRecordRaw[] = [
  {
    path: '/design-system',
    name: 'design-system',
    component: () => import('./DesignWrapper.vue'),
    children: Object.entries(pages).map(([path, component]) => ({ path, name: `design-system-${path}`, component })),
  },
  // whole screens
  { path: '/design-system/page', name: 'sample-page', component: () => import('./frames/PageSample.vue') },
  {
    path: '/design-system/steps/:look',
    // The steps are nested in this component, and the one with the empty path belongs to the
    // address of the parent itself.
    component: () => import('./frames/StepsSample.vue'),
    children: [
      { path: '', name: 'sample-name', component: () => import('./frames/NameStep.vue') },
      { path: 'wait', name: 'sample-wait', component: () => import('./frames/WaitStep.vue') },
      { path: 'reason', name: 'sample-reason', component: () => import('./frames/ReasonStep.vue') },
    ],
  },
]
