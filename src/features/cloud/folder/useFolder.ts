import { computed, watch } from 'vue'
import { ChannelsApi } from '@/api/ChannelsApi'
import { useLoad } from '@/core/http/useLoad'
import { can } from '@/core/utils/can'
import { channels, getDetails } from '@/models/chat/channels'
import { getCloudFileDetails } from '@/models/cloud/files'
import type { ShownFolder } from './shownFolder'

/** The channel of a folder, its cloud, and the folder itself unless it is the top one. */
export function useFolder(shown: () => ShownFolder) {
  const channelId = computed(() => shown().channelId)
  const channel = computed(() => channels.find(channelId.value))
  const cloudId = computed(() => channel.value?.cloud_id ?? undefined)
  const place = computed(() => ({ cloudId: cloudId.value, uuid: shown().uuid }))

  const channelLoad = useLoad(
    () => channelId.value,
    async (id) => id && getDetails(id),
  )
  const cloudLoad = useLoad(
    () => cloudId.value,
    async (id) => (id ? (await ChannelsApi.getChannelCloudById(id)).data : undefined),
  )
  // what one may do in a group decides what one may upload there
  watch(channel, (now, before) => {
    if (now && before?.cloud_id === now.cloud_id) void cloudLoad.load()
  })
  const { data: folder } = useLoad(
    () => `${place.value.cloudId} ${place.value.uuid}`,
    async () => {
      const { cloudId, uuid } = place.value
      return cloudId && uuid ? getCloudFileDetails(cloudId, uuid) : undefined
    },
  )

  const cloud = cloudLoad.data
  /** Nobody can say what may be done in a cloud that has not come. */
  const failed = computed(() => (cloudId.value ? !cloud.value && cloudLoad.failed.value : channelLoad.failed.value))
  const load = () => (cloudId.value ? cloudLoad.load() : channelLoad.load())
  const canUpload = computed(
    () => Boolean(cloudId.value) && (can('upload', cloud.value) || shown().isProtected || can('upload', folder.value)),
  )
  return { channel, cloudId, cloud, failed, load, folder, canUpload }
}
