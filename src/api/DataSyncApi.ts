import { path } from '@/core/http/path'
import { post, postEmpty } from './verbs'

/** What the platform asked another system for. */
export interface SyncRequest {
  url: string
  /** of an import */
  body?: unknown
  /** of an export */
  response?: unknown
}

export interface SyncReply {
  requests?: SyncRequest[]
  [field: string]: unknown
}

/** Exchanges whole schools with systems that speak the Ed-Fi standard. */
export class DataSyncApi {
  static dataSyncImportUrl = () => path`/ed-fi/webhook/import`
  static postImport = postEmpty<SyncReply>()(this.dataSyncImportUrl)
  static dataSyncExportUrl = () => path`/ed-fi/webhook/export`
  static postExport = post<{ schoolId: string }, SyncReply>()(this.dataSyncExportUrl)
}
