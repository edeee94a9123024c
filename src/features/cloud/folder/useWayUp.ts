import { useRouter } from 'vue-router'
import { answerTo } from '@/core/http/attempt'
import { goBack } from '@/core/routing/goBack'
import { stillHere } from '@/core/routing/navigation'
import { getCloudFileDetails, type CloudFile } from '@/models/cloud/files'
import { folderRoute, type ShownFolder } from './shownFolder'

const depthKey = 'cloudDepth'

/** From folder to folder. The way up is a way back, unless somebody came into the middle of the cloud by a link. */
export function useWayUp(shown: () => ShownFolder, cloudId: () => number | undefined) {
  const router = useRouter()
  /** how many folders above this one lie behind it in the history */
  const depth = () => Number(router.options.history.state[depthKey] ?? 0)
  const sort = () => {
    const { orderBy, orderDir } = router.currentRoute.value.query
    return { orderBy, orderDir }
  }

  const open = ({ uuid, meta, is_protected_folder }: CloudFile) => {
    const { channelId, isProtected } = shown()
    const path = meta.absolute_path ?? ''
    const to = folderRoute({ channelId, uuid, path, isProtected: Boolean(is_protected_folder) || isProtected }, sort())
    return router.push({ ...(to as object), state: { [depthKey]: depth() + 1 } })
  }

  const parentOf = async ({ parent_id }: Pick<CloudFile, 'parent_id'>) =>
    parent_id ? getCloudFileDetails(cloudId()!, parent_id) : undefined

  async function isProtected(folder: CloudFile | undefined): Promise<boolean> {
    return Boolean(folder && (folder.is_protected_folder || (await isProtected(await parentOf(folder)))))
  }

  /** The folder so many steps above the shown one; none is the top one. */
  async function above(steps: number): Promise<CloudFile | undefined> {
    let folder: CloudFile | undefined = await getCloudFileDetails(cloudId()!, shown().uuid!)
    for (let step = 0; folder && step < steps; step++) folder = await parentOf(folder)
    return folder
  }

  async function goUp(steps: number, isTop: boolean): Promise<void> {
    if (!steps) return
    if (depth() >= steps) return void (await goBack(router, steps))
    const isHere = stillHere()
    const { channelId, isProtected: wasProtected } = shown()
    const to = await answerTo(async () => {
      const folder = isTop ? undefined : await above(steps)
      const protects = wasProtected && (await isProtected(folder))
      return folderRoute(
        { channelId, uuid: folder?.uuid, path: folder?.meta.absolute_path ?? '', isProtected: protects },
        sort(),
      )
    })
    if (to && isHere()) await router.push(to)
  }

  return { open, goUp }
}
