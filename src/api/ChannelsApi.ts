import type { CallOptions } from '@/core/http/http'
import { path } from '@/core/http/path'
import type { EventReply } from './replies/calendar'
import type { ChannelReply, Conference, MessageReply, Survey } from './replies/chat'
import type { CloudReply, FileReply } from './replies/cloud'
import type { NewsFile, NewsReply } from './replies/news'
import type { UserReply } from './replies/people'
import { cached, del, get, options, post, postEmpty, put, putEmpty } from './verbs'

type Id = number

interface Translation {
  uuid: string
  content: string
  content_rendered: string
  source_language: string
}

interface Interval {
  is_twoway: boolean
  /** length of the open time in seconds; null for no end */
  interval: number | null
}

interface NewFolder {
  /** none for the top of the cloud */
  parent: string | undefined
  name: string
  /** Members put things in, and see only their own. */
  is_protected_folder: boolean
  upload_limited_at: string | null
}

interface ContentMove {
  old_channel_id: Id
  new_channel_id: Id
  /** moves the files */
  cloud: boolean
  /** moves the messages */
  chat: boolean
}

/** Channels, their chats and clouds, and what is posted to them. */
export class ChannelsApi {
  static channelsStartUrl = () => path`/channels/start`
  static postChannelsStart = post<{ is_public: boolean; name: string; users: Id[] }, ChannelReply>()(
    this.channelsStartUrl,
  )
  static channelsStartConversationUrl = () => path`/channels/start-conversation`
  static postChannelsStartConversation = post<{ user_id: Id }, ChannelReply>()(this.channelsStartConversationUrl)
  static channelsJoinByCodeUrl = () => path`/channels/join-by-code`
  static postChannelsJoinByCode = post<{ code: string }, ChannelReply>()(this.channelsJoinByCodeUrl)
  static channelsPersonalUrl = () => path`/channels/personal-channel`
  static getChannelsPersonal = get<ChannelReply>()(this.channelsPersonalUrl)
  static channelsByIdUrl = (channelId: Id) => path`/channels/${channelId}`
  static getChannelsById = get<ChannelReply>()(this.channelsByIdUrl)
  static putChannelsById = put<object, ChannelReply>()(this.channelsByIdUrl)
  static channelsByIdLeavableUrl = (channelId: Id) => path`/channels/${channelId}/leavable`
  static putChannelsByIdLeavable = put<{ is_leavable: boolean }, ChannelReply>()(this.channelsByIdLeavableUrl)
  static channelsByIdMuteUrl = (channelId: Id) => path`/channels/${channelId}/mute`
  static putChannelsByIdMute = put<{ is_muted: boolean }, ChannelReply>()(this.channelsByIdMuteUrl)
  static channelsByIdLeaveUrl = (channelId: Id) => path`/channels/${channelId}/leave`
  static postChannelsByIdLeave = postEmpty()(this.channelsByIdLeaveUrl, { deletes: true })
  static channelsByIdGenerateCodeUrl = (channelId: Id) => path`/channels/${channelId}/code`
  static putChannelsByIdGenerateCode = putEmpty<ChannelReply>()(this.channelsByIdGenerateCodeUrl)
  static channelsByIdArchiveUrl = (channelId: Id) => path`/channels/${channelId}/archive`
  static postChannelsByIdArchive = postEmpty()(this.channelsByIdArchiveUrl)
  static channelsByIdUnarchiveUrl = (channelId: Id) => path`/channels/${channelId}/unarchive`
  static postChannelsByIdUnarchive = postEmpty()(this.channelsByIdUnarchiveUrl)
  static channelsByIdNewsUrl = (channelId: Id, page: number) => path`/channels/${channelId}/news?page=${page}`
  static getChannelsByIdNews = get<NewsReply[]>()(this.channelsByIdNewsUrl)
  static channelsByIdOneWayToggleUrl = (channelId: Id) => path`/channels/${channelId}/oneway`
  static putChannelsByIdOneWayToggle = put<Interval, ChannelReply>()(this.channelsByIdOneWayToggleUrl)
  static channelsByIdStateUrl = (channelId: Id) => path`/channels/${channelId}/state`
  static putChannelsByIdState = put<{ is_disabled: boolean }, ChannelReply>()(this.channelsByIdStateUrl)
  static channelsByIdClearMessagesUrl = (channelId: Id) => path`/channels/${channelId}/clear-messages`
  static postChannelsByIdClearMessages = postEmpty()(this.channelsByIdClearMessagesUrl)
  static channelsByIdMemberlistUrl = (channelId: Id) => path`/channels/${channelId}/memberlist`
  static putChannelsByIdMemberlist = put<{ is_hidden_memberlist: boolean }, ChannelReply>()(
    this.channelsByIdMemberlistUrl,
  )
  static channelsByIdMetrics = (channelId: Id) => path`/channels/${channelId}/metrics`
  static getChannelsByIdMetrics = get<{ messages_count: number; files_count: number; news_count: number }>()(
    this.channelsByIdMetrics,
  )

  static channelsByIdUsersUrl = (channelId: Id) => path`/channels/${channelId}/users`
  static getChannelsUsersById = get<UserReply[]>()(this.channelsByIdUsersUrl)
  static optionsChannelsUsersById = options<Id[]>()(this.channelsByIdUsersUrl)
  static channelsByIdUsersRemoveUrl = (channelId: Id) => path`/channels/${channelId}/users/remove`
  static postChannelsByIdUsersRemove = post<{ users: Id[] }, ChannelReply>()(this.channelsByIdUsersRemoveUrl)
  static channelsByIdUsersAddUrl = (channelId: Id) => path`/channels/${channelId}/users/add`
  static postChannelsByIdUsersAdd = post<{ users: Id[] }, ChannelReply>()(this.channelsByIdUsersAddUrl)
  static channelsByIdUsersToggleAdminUrl = (channelId: Id) => path`/channels/${channelId}/users/toggle-admin`
  static postChannelsByIdUsersToggleAdmin = post<{ user: Id; is_admin: boolean }, ChannelReply>()(
    this.channelsByIdUsersToggleAdminUrl,
  )

  static channelsByIdConferencesUrl = (channelId: Id) => path`/channels/${channelId}/conferences`
  /** `expires_at` is how long it may last, in minutes. */
  static postChannelsByIdConferences = post<{ name: string; expires_at: number }, Conference>()(
    this.channelsByIdConferencesUrl,
  )
  static channelsByIdConferencesByIdUrl = (channelId: Id, conferenceUuid: string) =>
    path`/channels/${channelId}/conferences/${conferenceUuid}`
  static getChannelsByIdConferencesById = get<Conference>()(this.channelsByIdConferencesByIdUrl)
  static channelsByIdEndConferencesByIdUrl = (channelId: Id, conferenceUuid: string) =>
    path`/channels/${channelId}/conferences/${conferenceUuid}/end-conference`
  static postChannelsByIdEndConferencesById = postEmpty<Conference | null>()(this.channelsByIdEndConferencesByIdUrl)
  static channelsByIdConferencesByIdJoinUrl = (channelId: Id, conferenceUuid: string) =>
    path`/channels/${channelId}/conferences/${conferenceUuid}/join`
  static postChannelsByIdConferencesByIdJoin = post<{ name?: string } | undefined, Conference>()(
    this.channelsByIdConferencesByIdJoinUrl,
  )
  static channelsByIdConferencesByIdFeedbackUrl = (channelId: Id, conferenceUuid: string) =>
    path`/channels/${channelId}/conferences/${conferenceUuid}/feedback`
  static putChannelsByIdConferencesByIdFeedback = put<{ feedback_quality: boolean }>()(
    this.channelsByIdConferencesByIdFeedbackUrl,
  )
  static deleteChannelsByIdConferencesByIdFeedback = del()(this.channelsByIdConferencesByIdFeedbackUrl)
  static channelsByIdConferencesByIdParticipantsUrl = (channelId: Id, conferenceUuid: string) =>
    path`/channels/${channelId}/conferences/${conferenceUuid}/participants`

  static channelChatByIdReadUrl = (chatId: Id) => path`/channels/chats/${chatId}/read`
  static postChannelChatByIdRead = postEmpty()(this.channelChatByIdReadUrl)
  static channelChatByIdUnReadUrl = (chatId: Id) => path`/channels/chats/${chatId}/unread`
  static postChannelChatByIdUnRead = post<{ is_unread: boolean }>()(this.channelChatByIdUnReadUrl)
  static channelsByIdPinUrl = (chatId: Id) => path`/channels/chats/${chatId}/pin`
  static postChannelsByIdPin = post<{ is_pinned: boolean }>()(this.channelsByIdPinUrl)
  static channelChatByIdMessagesUrl = (chatId: Id) => path`/channels/chats/${chatId}/messages`
  static getChannelChatByIdMessages = get<MessageReply[]>()(this.channelChatByIdMessagesUrl)
  /** A form with `content`, and perhaps `file` and `reply_uuid`. */
  static postChannelChatByIdMessages = post<FormData, MessageReply>()(this.channelChatByIdMessagesUrl)
  /** Takes the id of a chat. The stored first page of a chat goes by this address. */
  static channelsByIdMessagesUrl = (chatId: Id, page: number) => path`/channels/chats/${chatId}/messages?page=${page}`
  static getChannelsByIdMessages = get<MessageReply[]>()(this.channelsByIdMessagesUrl)
  static channelChatByIdMessagesPaginatedUrl = (chatId: Id, page: number, unreadOnly: boolean) =>
    path`/channels/chats/${chatId}/messages?page=${page}` + (unreadOnly ? '&is_read=false' : '')
  static getChannelChatByIdMessagesPaginated = get<MessageReply[]>()(this.channelChatByIdMessagesPaginatedUrl)
  static channelChatByIdMessageByDateUrl = (chatId: Id, page: number, updatedAt: string) =>
    path`/channels/chats/${chatId}/messages?page=${page}&updated_at=${updatedAt}`
  static getChannelChatByIdMessageByDate = get<MessageReply[]>()(this.channelChatByIdMessageByDateUrl)
  static channelChatByIdMessageByIdUrl = (chatId: Id, messageUuid: string) =>
    path`/channels/chats/${chatId}/messages/${messageUuid}`
  static getChannelChatByIdMessageById = get<MessageReply>()(this.channelChatByIdMessageByIdUrl)
  static deleteChannelChatByIdMessageById = del<MessageReply>()(this.channelChatByIdMessageByIdUrl)
  static channelChatByIdSurveyUrl = (chatId: Id) => path`/channels/chats/${chatId}/messages/survey`
  /** A form as for a message, with `survey_uuid` or `survey_form_id`. */
  static postChannelChatByIdSurvey = post<FormData, MessageReply>()(this.channelChatByIdSurveyUrl)
  static channelChatByIdKnockUrl = (chatId: Id) => path`/channels/chats/${chatId}/messages/knock`
  static postChannelChatByIdKnock = post<{ content: string }, MessageReply>()(this.channelChatByIdKnockUrl)
  static channelChatByIdVoiceUrl = (chatId: Id) => path`/channels/chats/${chatId}/messages/voice`
  /** A form with the recording as `file`, and `duration_in_seconds`. */
  static postChannelChatByIdVoice = post<FormData, MessageReply>()(this.channelChatByIdVoiceUrl)
  static channelChatByIdReadersUrl = (chatId: Id, messageUuid: string) =>
    path`/channels/chats/${chatId}/messages/${messageUuid}/readers`
  static channelChatByIdReadersPaginatedSearchUrl = (chatId: Id, messageUuid: string, page: number, search: string) =>
    path`/channels/chats/${chatId}/messages/${messageUuid}/readers?page=${page}&search=${search}`
  static getChannelChatByIdReadersPaginatedSearch = get<UserReply[]>()(this.channelChatByIdReadersPaginatedSearchUrl)

  static channelTranslateMessageByChannelIdUrl = (messageUuid: string, lang: string, chatId: Id) =>
    path`channels/chats/${chatId}/messages/${messageUuid}/translate?lang=${lang}`
  static getChannelTranslateMessageById = get<Translation>()(this.channelTranslateMessageByChannelIdUrl)
  static channelTranslateNewsByIdUrl = (newsId: Id, lang: string) =>
    path`/channels/news/${newsId}/translate?lang=${lang}`
  static getChannelTranslateNewsById = get<NewsReply>()(this.channelTranslateNewsByIdUrl)
  static channelTranslateSurveyByIdUrl = (surveyId: Id | string, lang: string) =>
    path`channels/surveys/${surveyId}/translate?lang=${lang}`
  static getChannelTranslateSurveyById = get<Survey>()(this.channelTranslateSurveyByIdUrl)
  static channelTranslationSupportedLanguagesUrl = () => path`/channels/translations/supported-languages`
  static getChannelTranslationSupportedLanguages = get<{ code: string }[]>()(
    this.channelTranslationSupportedLanguagesUrl,
  )

  static channelCloudByIdUrl = (cloudId: Id) => path`/channels/cloud/${cloudId}`
  static getChannelCloudById = get<CloudReply>()(this.channelCloudByIdUrl)
  static channelCloudByIdFilesByPathUrl = (cloudId: Id, folder: string) =>
    path`/channels/cloud/${cloudId}/files?path=${folder}`
  static getChannelCloudByIdFilesByPath = get<FileReply[]>()(this.channelCloudByIdFilesByPathUrl)
  /** The beginning of a list in pages. `fileType` is "DIR" for folders alone. */
  static channelCloudByIdFilesFullPathUrl = (
    cloudId: Id,
    folderUuid: string | null | undefined,
    folder: string | null | undefined,
    orderBy: string,
    orderDir: string,
    fileType: string,
    limit: number,
  ) =>
    path`/channels/cloud/${cloudId}/files?file=${folderUuid ?? 'null'}&path=${folder ?? ''}` +
    path`&order-by=${orderBy}&order-dir=${orderDir}&file_type=${fileType}&limit=${limit}`
  static getChannelCloudByIdFilesFullPath = get<FileReply[]>()(this.channelCloudByIdFilesFullPathUrl)
  static channelCloudByIdFileByIdUrl = (cloudId: Id, fileUuid: string) =>
    path`/channels/cloud/${cloudId}/files/${fileUuid}`
  static getChannelCloudByIdFileById = get<FileReply>()(this.channelCloudByIdFileByIdUrl)
  static channelCloudByIdUploadUrl = (cloudId: Id) => path`/channels/cloud/${cloudId}/upload`
  /** A form with `files[]`, `parent` (a folder) and `has_push` (whether members are told). */
  static postChannelCloudByIdUpload = post<FormData, FileReply[]>()(this.channelCloudByIdUploadUrl)
  static channelCloudByIdCreateDirUrl = (cloudId: Id) => path`/channels/cloud/${cloudId}/create-directory`
  static postChannelCloudByIdCreateDir = post<NewFolder, FileReply>()(this.channelCloudByIdCreateDirUrl)
  static channelCloudByIdCreateUrl = (cloudId: Id) => path`/channels/cloud/${cloudId}/create`
  static postChannelCloudByIdCreate = post<{ name: string; parent: string | undefined; type: string }, FileReply>()(
    this.channelCloudByIdCreateUrl,
  )
  static channelCloudByIdRenameFileUrl = (cloudId: Id) => path`/channels/cloud/${cloudId}/rename`
  /** From the absolute path of a file to a new name. */
  static putChannelCloudByIdRenameFile = put<{ path: string; new_path: string }, FileReply>()(
    this.channelCloudByIdRenameFileUrl,
  )
  static channelCloudByIdMoveFilesUrl = (cloudId: Id) => path`/channels/cloud/${cloudId}/files/move`
  static putChannelCloudByIdMoveFiles = put<{ files_uuid: string[]; parent: string | null }, FileReply[]>()(
    this.channelCloudByIdMoveFilesUrl,
  )
  static channelCloudByIdFileByIChangeCollaborationUrl = (cloudId: Id, fileUuid: string) =>
    path`/channels/cloud/${cloudId}/files/${fileUuid}/change`
  static putChannelCloudByIdFileByIChangeCollaboration = put<{ is_collaborative: boolean }, FileReply>()(
    this.channelCloudByIdFileByIChangeCollaborationUrl,
  )
  static channelCloudByIdDeleteFileUrl = (cloudId: Id) => path`/channels/cloud/${cloudId}/delete`
  static deleteChannelCloudByIdDeleteFile = (cloudId: Id, query: { files: string[] }, given?: CallOptions) =>
    del()(this.channelCloudByIdDeleteFileUrl)(cloudId, { ...given, params: query })

  static channelSurveyUrl = () => path`/channels/surveys`
  static postChannelSurvey = post<object, Survey>()(this.channelSurveyUrl)
  /** A survey goes by the id of its form, or by its uuid when it has a single question. */
  static channelSurveyByIdUrl = (survey: Id | string) => path`/channels/surveys/${survey}`
  static getChannelSurveyById = get<Survey>()(this.channelSurveyByIdUrl)
  static deleteChannelSurvey = del()(this.channelSurveyByIdUrl)
  static channelEndSurveyByIdUrl = (survey: Id | string) => path`/channels/surveys/${survey}/end`
  static putChannelEndSurveyById = putEmpty<Survey | null>()(this.channelEndSurveyByIdUrl)
  static channelVoteSurveyByIdUrl = (survey: Id | string) => path`/channels/surveys/${survey}/vote`
  static putChannelVoteSurveyById = put<object, Survey | null>()(this.channelVoteSurveyByIdUrl)
  static deleteChannelVoteSurveyById = del<Survey | null>()(this.channelVoteSurveyByIdUrl)
  static channelSurveyResultsAnsweredByIdUrl = (survey: Id | string, answered: boolean | 0 | 1) =>
    path`/channels/surveys/${survey}/results?answered=${String(answered)}`

  static channelNewsUploadUrl = () => path`/channels/news/upload`
  /** A form with `file`. */
  static postChannelNewsUpload = post<FormData, NewsFile>()(this.channelNewsUploadUrl)
  static channelNewsUrl = () => path`/channels/news`
  static postChannelNews = post<object, NewsReply>()(this.channelNewsUrl)
  static channelNewsByIdUrl = (newsId: Id) => path`/channels/news/${newsId}`
  static getChannelNewsById = get<NewsReply>()(this.channelNewsByIdUrl)
  static putChannelNewsById = put<object, NewsReply>()(this.channelNewsByIdUrl)
  static deleteChannelNewsById = (newsId: Id, query?: object) =>
    del()(this.channelNewsByIdUrl)(newsId, { params: query })
  static channelConfirmNewsByIdUrl = (newsId: Id) => path`/channels/news/${newsId}/confirm`
  static putChannelConfirmNewsById = putEmpty<NewsReply | null>()(this.channelConfirmNewsByIdUrl)
  static channelPinNewsByIdUrl = (newsId: Id) => path`/channels/news/${newsId}/pin`
  static putChannelPinNewsById = put<{ is_pinned: boolean }, NewsReply | null>()(this.channelPinNewsByIdUrl)
  static channelNewsNotifyByIdUrl = (newsId: Id) => path`/channels/news/${newsId}/notify`
  static postNewsNotifyById = postEmpty()(this.channelNewsNotifyByIdUrl, { onlyOnce: true })
  static channelUsersNewsByIdUrl = (newsId: Id) => path`/channels/news/${newsId}/users`
  static channelUsersReadNewsByIdUrl = (newsId: Id, read: boolean) =>
    path`/channels/news/${newsId}/users?read=${String(read)}`

  static channelCalendarEventsGetUrl = (page: number, scroll: string) =>
    path`/channels/calendars/events?page=${page}&scroll=${scroll}`
  static getCalendarEvents = get<EventReply[]>()(this.channelCalendarEventsGetUrl)
  static channelCalendarEventsByDateRangeGetUrl = (from: string, to: string, fields: string | string[] = '') =>
    path`/channels/calendars/events/dateRange?from=${from}&to=${to}&fields=${String(fields)}`
  static getChannelCalendarEventsByDateRangeGet = (from: string, to: string, fields?: string | string[]) =>
    cached<EventReply[]>()(() => this.channelCalendarEventsByDateRangeGetUrl(from, to, fields))()
  static channelCalendarSingleEventUrl = (eventId: Id) => path`/channels/calendars/events/${eventId}`
  static getCalendarSingleEvent = get<EventReply>()(this.channelCalendarSingleEventUrl)
  static putUpdateCalendarSingleEvent = put<object, EventReply>()(this.channelCalendarSingleEventUrl)
  static channelCalendarEventsCreateUrl = () => path`/channels/calendars/events`
  static postCreateCalendarEvent = post<object, EventReply>()(this.channelCalendarEventsCreateUrl)
  static channelCalendarEventsDeleteUrl = (eventId: Id) => path`/channels/calendars/events/${eventId}`
  static deleteChannelCalendarEvent = (eventId: Id, query: { is_notifiable: boolean }) =>
    del<EventReply>()(this.channelCalendarEventsDeleteUrl)(eventId, { params: query })

  static notificationSeenUrl = (notificationUuid: string) => path`/notifications/${notificationUuid}/seen`
  static putNotificationStatusSeen = putEmpty<MessageReply>()(this.notificationSeenUrl)
  static notificationUnseenUrl = (notificationUuid: string) => path`/notifications/${notificationUuid}/unseen`
  static putNotificationStatusUnseen = putEmpty<MessageReply>()(this.notificationUnseenUrl)

  static channelAvailForContentMoveUrl = () => path`/channels/content-move/available`
  static getChannelAvailForContentMove = get<ChannelReply[]>()(this.channelAvailForContentMoveUrl)
  static channelRelatedChannelsForContentMoveUrl = (channelId: Id) =>
    path`/channels/${channelId}/content-move/related-channels`
  static getRelatedChannelsForContentMove = get<{ self: ChannelReply[]; others: Record<string, ChannelReply[]> }>()(
    this.channelRelatedChannelsForContentMoveUrl,
  )
  static channelSingleRelatedChannelForContentMoveUrl = (channelId: Id) =>
    path`/channels/${channelId}/content-move/related-channels/single`
  static getSingleRelatedChannelForContentMove = get<ChannelReply | null>()(
    this.channelSingleRelatedChannelForContentMoveUrl,
  )
  static channelContentMoveArchiveUrl = (channelId: Id) => path`/channels/${channelId}/content-move/archive`
  static putChannelContentMoveArchive = putEmpty<ChannelReply>()(this.channelContentMoveArchiveUrl)
  static channelContentMoveStartEmptyUrl = (channelId: Id) => path`/channels/${channelId}/content-move/start`
  static putChannelContentMoveStartEmpty = putEmpty<ChannelReply>()(this.channelContentMoveStartEmptyUrl)
  static channelContentMoveSubmitUrl = () => path`/channels/content-move/move`
  static postChannelContentMoveSubmit = post<ContentMove, { new_channel: ChannelReply; old_channel: ChannelReply }>()(
    this.channelContentMoveSubmitUrl,
  )
}
