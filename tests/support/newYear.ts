/*
 * Opens a page of the school-year change against a sandbox that already holds an uploaded list.
 * The view renders nothing until the upload is done, so the page cannot ask for the list too
 * early.
 */
import { h, ref, type Component } from 'vue'
import { ManagementApi } from '@/api/ManagementApi'
import type { Platform } from '../../sandbox/platform'
import { uuid } from '../../sandbox/records/uuid'
import { open } from './open'

export const school = uuid('school', 3)

/** Opens a step of the change into a new school year, after a list of people was uploaded. */
export async function openWithList(
  page: Component,
  step: string,
  people: string[],
  prepare: (platform: Platform) => void = () => {},
) {
  const isUploaded = ref(false)
  const at = `/management/${school}/users-compare/schoolyear-change/${step}`
  const opened = await open(() => (isUploaded.value ? h(page) : undefined), { as: 'ada', at })
  prepare(opened.platform)
  const form = new FormData()
  form.append('csv_file', new File([['type;acr;firstname;lastname', ...people].join('\n')], 'Neue.csv'))
  await ManagementApi.postCsvImportUsers(school, form)
  // Forgets the upload before the page appears, so that a test finds only the page's own requests.
  opened.platform.received = []
  isUploaded.value = true
  return opened
}
