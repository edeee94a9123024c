/*
 * Joins three lists of routes into one: the school, its years and the activation.
 */
import type { RouteRecordRaw } from 'vue-router'
import { activationRoutes } from './activation/routes'
import { schoolRoutes } from './school/routes'
import { schoolYearRoutes } from './year/routes'

export const setupRoutes: RouteRecordRaw[] = [...schoolRoutes, ...schoolYearRoutes, ...activationRoutes]
