import { path } from '@/core/http/path'
import { settings } from '@/core/settings/settings'
import type { SchoolDescription } from './sampleSchool'
import { post } from './verbs'

/** Somebody of a generated school, who needs no password. */
export interface SampleUser {
  id: number
  username: string
  code: string
  access_token: string
  meta: { displayname: string }
  /** belongs to the staff's school */
  management?: boolean
  childs?: Record<string, SampleUser>
}

export interface SampleSchool {
  /** by a label, such as the role */
  users?: Record<string, SampleUser>
  app_branding?: string
}

/** A school that somebody may sign with the platform. */
export interface SampleLead {
  name: string
  postalcode: string
  city: string
  country: string
  address: string
}

export interface SampleSchoolBody {
  schools: { school: SchoolDescription }
  leads?: Record<string, SampleLead>
}

export class SampleSchoolApi {
  static sampleSchoolUrl = () => path`/sample-schools`
  static postSampleSchool = post<SampleSchoolBody, { schools?: { school?: SampleSchool } }>()(this.sampleSchoolUrl, {
    timeout: settings.sampleSchoolTimeout,
  })
}
