import type { RouteRecordRaw } from 'vue-router'
import { developerRoutes } from '@/devtools/routes'
import { sickNotesRoutes } from '@/features/absences/routes'
import { calendarRoutes } from '@/features/calendar/routes'
import { channelsRoutes } from '@/features/channels/routes'
import { classbookRoutes } from '@/features/classbook/routes'
import { cloudRoutes } from '@/features/cloud/routes'
import { publicRoutes } from '@/features/login/public/routes'
import { registrationRoutes } from '@/features/login/registration/routes'
import { loginRoutes } from '@/features/login/routes'
import { monitorRoutes } from '@/features/monitor/routes'
import { moreRoutes, notificationCentreRoutes } from '@/features/more/routes'
import { newsRoutes } from '@/features/news/routes'
import { settingsRoutes } from '@/features/settings/routes'
import { timetableRoutes } from '@/features/timetable/routes'
import { designSystemRoutes } from '@/kit/gallery/routes'
import { managementRoutes } from '@/management/routes'
import { onboardingRoutes } from '@/management/setup/onboarding/routes'
import { userListRoutes } from '@/management/users/routes'

/** Of two routes with the same path, the address opens the first; the other one has its name. */
export const routes: RouteRecordRaw[] = [
  ...settingsRoutes,
  ...userListRoutes,
  ...newsRoutes,
  ...registrationRoutes,
  ...timetableRoutes,
  ...cloudRoutes,
  ...channelsRoutes,
  ...moreRoutes,
  ...managementRoutes,
  ...onboardingRoutes,
  ...publicRoutes,
  ...notificationCentreRoutes,
  ...loginRoutes,
  ...monitorRoutes,
  ...designSystemRoutes,
  ...classbookRoutes,
  ...sickNotesRoutes,
  ...calendarRoutes,
  ...developerRoutes,
]
