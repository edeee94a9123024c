import { UsersApi } from '@/api/UsersApi'

/** The kinds of recipients, with the text that names each and how the platform is asked for it. */
const types = {
  global: { text: 'news.channel_types.global', query: 'type=global' },
  individual: { text: 'news.channel_types.custom', query: 'type=custom' },
  grades: { text: 'news.channel_types.generated', query: 'target=students|teachers|parents&type=generated' },
  courses: { text: 'news.channel_types.courses', query: 'target=courses|course-parents' },
  users: { text: 'news.channel_types.users', query: 'target=users' },
} as const

export type ChannelType = keyof typeof types

export const labelKeyOf = (type: ChannelType) => types[type].text

/** Those that a school wants, else all. */
export function offeredTypes(wanted: readonly string[] | null | undefined): ChannelType[] {
  const all = Object.keys(types) as ChannelType[]
  return wanted?.length ? wanted.filter((name): name is ChannelType => name in types) : all
}

export const listAddress = (type: ChannelType, postable: boolean) => {
  const list = postable ? `${UsersApi.selfPostableChannelsUrl()}?order-by=name` : '/channels?with_disabled=1'
  return `${list}&${types[type].query}&order-by=name&order-dir=asc&`
}
