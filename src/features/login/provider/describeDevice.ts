/*
 * Describes system, browser and phone from the user agent, for which Bowser must not get an empty
 * string.
 */
import Bowser from 'bowser'

export function describeDevice() {
  const device = Bowser.getParser(navigator.userAgent || ' ')
  const { model = '', vendor = '' } = device.getPlatform()
  return {
    osName: device.getOSName(),
    browserName: device.getBrowserName(),
    mobileModel: model,
    mobileVendor: vendor,
  }
}
