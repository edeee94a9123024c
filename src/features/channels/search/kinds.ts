import { SchoolApi } from '@/api/SchoolApi'
import { UsersApi } from '@/api/UsersApi'
import { me_id, mySchool } from '@/models/people/me'

/** The lists of channels that the address can ask for: each with its title and where its rows come from. */
export const kinds = {
  all: {
    title: 'channels.channel_type.all_groups',
    url: () => `${SchoolApi.channelsUrl(mySchool.value?.uuid ?? '')}?`,
  },
  archived: {
    title: 'channels.channel_type.archived_groups',
    url: () => `${UsersApi.channelsArchivedUrl(me_id.value!)}?`,
  },
  closed: {
    title: 'channels.channel_type.deactivated_groups',
    url: () => `${UsersApi.channelsDisabledUrl(me_id.value!)}?`,
  },
  muted: { title: 'channels.channel_type.muted_groups', url: () => `${UsersApi.channelsMutedUrl(me_id.value!)}?` },
  inactive: { title: 'channels.list.inactive.title', url: () => `${UsersApi.channelsInactiveUrl(me_id.value!)}&` },
} as const

export type Kind = keyof typeof kinds
export const isKind = (name: unknown): name is Kind => typeof name === 'string' && Object.hasOwn(kinds, name)
