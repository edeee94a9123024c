import { stored } from '@/core/utils/stored'

/** Whether the user wants to read no more what a group is. */
export const hiddenHint = () => stored('showCreateChannelHint', false)
