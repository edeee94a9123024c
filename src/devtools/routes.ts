/*
 * Gives the router the developer pages if `SAMPLE_SCHOOLS` is exactly the text 'true', and an
 * empty list otherwise. The choice is made once, as the module loads, and each page's code is
 * fetched only when its route is visited.
 */
import type { RouteRecordRaw } from 'vue-router'

const meta = { isPublic: true }

/** Other builds do without them. */
export const developerRoutes: RouteRecordRaw[] =
  import.meta.env.SAMPLE_SCHOOLS === 'true'
    ? [
        {
          path: '/sample/school',
          name: 'sample-schools',
          component: () => import('./pages/SampleSchoolList.vue'),
          meta,
        },
        {
          path: '/sample/build',
          name: 'sample-schools-generation-main',
          component: () => import('./pages/SampleSchoolsMain.vue'),
          // the switches of a school have the names that administrators see
          meta: { ...meta, texts: 'management' },
          children: [
            {
              path: 'sample-school',
              name: 'sample-schools-generation',
              // Vue Router merges the parent's meta into that of its children, so `texts` holds
              // here too.
              component: () => import('./pages/SampleSchoolGeneration.vue'),
              meta,
            },
            {
              path: 'data-sync',
              name: 'sample-schools-data-sync',
              component: () => import('./pages/SampleSchoolDataSync.vue'),
              meta,
            },
          ],
        },
      ]
    : []
