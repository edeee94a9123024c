import * as device from './device'
import * as environments from './environments'
import { isInitUserAuthenticated } from './owner'
import * as push from './push'
import * as shell from './shell'
import * as shortcuts from './shortcuts'
import * as startUp from './startUp'

/**
 * The way to the phone around the page. It knows which phone app is there, and which version can do what. In a browser
 * every operation does what a browser can, or nothing.
 */
export const nativeBridge = {
  ...shell,
  ...startUp,
  ...push,
  ...device,
  ...shortcuts,
  ...environments,
  isInitUserAuthenticated,
}
