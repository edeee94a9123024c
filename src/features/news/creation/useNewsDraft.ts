import { computed, inject, provide, reactive, ref, shallowRef, watch, type InjectionKey } from 'vue'
import type { Survey } from '@/api/replies/chat'
import { ChannelsApi } from '@/api/ChannelsApi'
import { attempt } from '@/core/http/attempt'
import { saveChange } from '@/core/http/saveChange'
import { useSendOnce } from '@/core/http/sendOnce'
import { useTask } from '@/core/http/useTask'
import { sameInAnyOrder } from '@/core/utils/data'
import { same } from '@/core/utils/same'
import type { Recipient } from '@/kit/choosers/audience'
import { create, findSent, news, noteAnswered, updateById, type News } from '@/models/news/news'
import { tableOf } from '@/models/records/records'
import { outlivePage } from '@/store/outlivePage'
import { surveyKey } from '../shared/surveys/surveyKey'
import { useNewsFiles } from './useNewsFiles'

const idsOf = (receivers: readonly Recipient[], table: string) =>
  receivers.filter((receiver) => tableOf(receiver) === table).map(({ id }) => id)

const uuidOf = (preview: News['preview'] | undefined) => (typeof preview === 'string' ? preview : preview?.uuid) ?? ''

const uuidsOf = (files: readonly { uuid?: string | null }[]) => files.flatMap(({ uuid }) => uuid ?? [])

/** What can be changed of a news item that is out. */
const changeable = ({ preview, attachments, ...item }: News) => ({
  title: item.title,
  content: item.content,
  publish_at: item.publish_at,
  is_notifiable: item.is_notifiable,
  is_confirmable: item.is_confirmable,
  has_translations: item.has_translations,
  has_emergency_sms: item.has_emergency_sms,
  preview: uuidOf(preview),
  attachments: uuidsOf(attachments),
  survey: item.survey?.id ?? null,
})

/** Until it is saved or given up, the text outlives its page, which a phone may end at any time. */
function keepWords(fields: Pick<News, 'title' | 'content'>, stored?: News): void {
  const words = computed({
    get: () => ({ title: fields.title, content: fields.content }),
    set: (kept) => void Object.assign(fields, kept),
  })
  outlivePage('news', stored ? `words-${stored.id}` : 'words', words, stored && { ...words.value })
}

/** A news item that is being written, or a stored one that is being changed. */
function createDraft(stored?: News) {
  const { title, content, publish_at, is_notifiable, is_confirmable, has_translations, has_emergency_sms, survey } =
    stored ?? news.make()
  const fields = reactive({
    title,
    content,
    publish_at,
    is_notifiable,
    is_confirmable,
    has_translations,
    has_emergency_sms,
    preview: uuidOf(stored?.preview),
  })
  const mixedGroups = shallowRef<readonly Recipient[]>([])
  const attached = shallowRef<Survey | null>(survey)
  const uploads = useNewsFiles(stored?.attachments ?? [])
  const { files, isPendingUpload } = uploads
  const editMode = Boolean(stored)

  const entered = () => ({ ...fields, files: files.value.map(({ id }) => id), survey: attached.value?.uuid })
  const before = entered()
  keepWords(fields, stored)
  if (!stored) outlivePage('news', 'survey', attached)
  const isSent = ref(false)
  const hasChanges = () => !isSent.value && !sameInAnyOrder(entered(), before)

  /** The first picture becomes the title picture, unless there is one. */
  watch([files, isPendingUpload], () => {
    if (isPendingUpload.value || files.value.some(({ uuid }) => uuid && uuid === fields.preview)) return
    fields.preview = files.value.find(({ type }) => type?.startsWith('image'))?.uuid ?? ''
  })

  /** Votes on a published survey are lost only when the change is saved. */
  async function removeSurvey() {
    const removed = attached.value
    if (!removed) return
    const isStored = removed.id === survey?.id
    if (isStored || (await attempt(() => ChannelsApi.deleteChannelSurvey(surveyKey(removed))))) attached.value = null
  }

  const written = () => ({ ...fields, attachments: uuidsOf(files.value), survey: attached.value?.id ?? null })
  function body(record = stored ?? news.make(), changed = written()) {
    const asked = [attached.value, record.survey].find((known) => known?.id === changed.survey) ?? null
    return {
      ...record,
      ...changed,
      files: undefined,
      preview: changed.attachments.includes(changed.preview) ? changed.preview : null,
      channels: stored ? stored.channels.map(({ id }) => String(id)) : idsOf(mixedGroups.value, 'channels'),
      users: stored ? stored.users.map(({ id }) => id) : idsOf(mixedGroups.value, 'users'),
      survey: asked,
      survey_form_id: asked?.questions ? asked.id : null,
      survey_uuid: asked && !asked.questions ? asked.uuid : null,
    }
  }

  type Body = ReturnType<typeof body>
  const readersOf = ({ channels, users }: Body) => [channels, users]
  /** who was to get what may have arrived */
  let readers: unknown
  const publish = useSendOnce(
    (item: Body) => create(item),
    (from, item) => {
      readers = readersOf(item)
      return findSent(item, from)
    },
    // what is out stays with those who have got it
    ({ id }, item) => (same(readers, readersOf(item)) ? updateById(id, item) : undefined),
  )
  async function change(item: News, id: number) {
    let now = item
    return saveChange({
      before: changeable(item),
      written: written(),
      async read() {
        now = (await ChannelsApi.getChannelNewsById(id)).data
        return { data: changeable(now), text: [now.title, now.content].filter(Boolean).join(': ') }
      },
      write: (changed) => updateById(id, body(now, changed)),
    })
  }
  const { run: uploadNews, isRunning: isPublishing } = useTask(async () => {
    const sent = await (stored?.id ? change(stored, stored.id) : publish(body()))
    isSent.value = Boolean(sent)
    if (sent) noteAnswered(sent)
  })

  /** The author has pressed the button, and has not turned back since. */
  const isWanted = ref(false)
  const uploadsDone = () =>
    new Promise<void>((done) => {
      const isWaiting = () => isPendingUpload.value && isWanted.value
      if (isWaiting()) watch(isWaiting, () => done(), { once: true })
      else done()
    })

  /** Answers whether the news is with the platform. No file may be missing that the author saw in the list. */
  const { run: send, isRunning: isSending } = useTask(async () => {
    isWanted.value = true
    const count = files.value.length
    await uploadsDone()
    if (!isWanted.value || files.value.length < count) return false
    await uploadNews()
    if (isSent.value && survey && attached.value?.id !== survey.id)
      await attempt(() => ChannelsApi.deleteChannelSurvey(surveyKey(survey)))
    return isSent.value
  })
  const callOff = () => void (isWanted.value = false)

  return {
    fields,
    mixedGroups,
    survey: attached,
    ...uploads,
    editMode,
    hasChanges,
    removeSurvey,
    send,
    callOff,
    isSending,
    isPublishing,
  }
}

type Draft = ReturnType<typeof createDraft>
const key: InjectionKey<Draft> = Symbol('news draft')

/** The draft lives as long as the screen around its steps. */
export function provideNewsDraft(stored?: News): Draft {
  const draft = createDraft(stored)
  provide(key, draft)
  return draft
}
export const useNewsDraft = () => inject(key)!
