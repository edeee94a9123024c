import { path } from '@/core/http/path'
import { settings } from '@/core/settings/settings'
import type { MonitorReply } from './replies/monitor'
import { get } from './verbs'

/** The display in a school's hall, where nobody signs in. */
export class MonitorPublicApi {
  static monitorSingleUrl = () => path`/public/monitors/single`
  static getMonitorSingle = get<MonitorReply>()(this.monitorSingleUrl)
  /** The whole address, for images and files that load by themselves. */
  static monitorAttachmentsUrl = (attachmentUuid: string, monitorToken: string) =>
    settings.apiUrl + path`/public/monitors/single/attachments/${attachmentUuid}?monitor-token=${monitorToken}`
}
