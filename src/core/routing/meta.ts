import type { RouteLocationNormalized } from 'vue-router'
import type { TextArea } from '@/core/text/texts'
import type { Middleware } from './middleware'

declare module 'vue-router' {
  /** What a route says about its screen. Each route speaks for itself only; only `middleware` and `texts` are inherited. */
  interface RouteMeta {
    /** Asked in turn before the screen opens. Holds for the routes below too, until one of them has its own. */
    middleware?: Middleware[]
    /** may be seen without signing in */
    isPublic?: boolean
    /** The frame around the screen; without one it stands alone. */
    layout?: 'kivo' | 'KivoAuthenticator' | 'KivoWithScrollContainer'
    /** A large window gives its days more room, and the header is as wide as they are. */
    isWide?: boolean
    /** On a small window the screen does without the frame. */
    mobileView?: boolean
    /** classes of the whole page, on iOS devices only */
    classes?: string
    /** the tab, or the group of pages, that it belongs to */
    group?: string

    /** The area whose own texts it needs, as all screens below it do. */
    texts?: TextArea
    /** Title in the header. This and the other texts are paths in the catalogue. */
    headerText?: string
    /** the title for people of an organisation that is no school */
    noSchoolHeader?: string
    /** filled icons in the header's menu while the screen shows */
    iconSettings?: string
    iconChannels?: string
    iconUsers?: string

    /** Its place in a sequence of screens, which slide. */
    transitionPoint?: number
    transitionName?: string
    /** The page stays where it was scrolled to. */
    preventScrollTop?: boolean
    /** A new version of the application may start when this screen opens. */
    enableSwReload?: boolean
    /** A new version of the application may start while this screen shows. */
    enableSwHotReload?: boolean
    /** name in the usage statistics */
    routeNameForTracking?: (route: RouteLocationNormalized) => string

    /** This page of the administration, with those below it, says itself what it is called. */
    ownHeading?: boolean

    /** the right that a tab of the class book needs */
    can?: string
    /** Timetable data come from the school's planner. */
    switchManagementData?: boolean
    /** Parents are not led away to the registration of a child. */
    interceptChildRegistration?: boolean
    enableChildSwitch?: boolean
    /** the film that explains the screen */
    video?: { url: string; forceOpen?: boolean }

    /** step of a wizard */
    progress?: number
    step?: number
    onboarding?: boolean
    onboardingHeader?: string
    hint?: string
    /** Stands without the wizard's frame. */
    ignoreWrapper?: boolean
    /** The next step takes its place in the history. */
    skipHistory?: boolean
  }
}
