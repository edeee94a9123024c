import { computed, shallowRef } from 'vue'
import { useLoad } from '@/core/http/useLoad'
import { useWayBack } from '@/core/routing/useWayBack'
import { channels, getDetails } from '@/models/chat/channels'
import { folderRoute, namesIn, type ShownFolder } from '../folder/shownFolder'
import type { PickedFolder } from '../picker/pickedFolder'

/** Where something new is to go: into the folder of the address, until the user picks another. */
export function useTarget(opened: () => ShownFolder) {
  const picked = shallowRef<PickedFolder>()
  const channelId = computed(() => picked.value?.channel.id ?? opened().channelId)
  const channel = computed(() => channels.find(channelId.value) ?? picked.value?.channel)
  const { failed, load } = useLoad(
    () => channelId.value,
    async (id) => id && getDetails(id),
  )
  const groupName = computed(() => channel.value?.meta.displayname)

  return {
    picked,
    channel,
    cloudId: computed(() => channel.value?.cloud_id ?? undefined),
    /** none for the top of the cloud */
    uuid: computed(() => (picked.value ? picked.value.uuid : opened().uuid)),
    /** of the folder, or of the group at the top of its cloud */
    name: computed(() => picked.value?.name ?? (namesIn(opened().path).join('/') || groupName.value)),
    groupName,
    /** Only the admins of the group see all that lies there. */
    isProtected: computed(() => (picked.value ?? opened()).isProtected),
    failed,
    load,
    leave: useWayBack(() => folderRoute(opened())),
  }
}
