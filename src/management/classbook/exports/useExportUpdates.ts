import { onBeforeUnmount, onMounted } from 'vue'
import { me_id } from '@/models/people/me'
import { broadcast } from '@/store/incoming/broadcast'

/** Tells when the platform has written an export, or has failed to and why. */
export function useExportUpdates(done: (isWritten: boolean, reason?: string) => void): void {
  let listening: number | null = null
  onMounted(() => {
    listening = me_id.value
    broadcast
      .connectExport(listening)
      ?.listen('.export.new', () => done(true))
      .listen('.export.failed', ({ message }: { message?: string }) => done(false, message))
  })
  onBeforeUnmount(() => broadcast.leaveExport(listening))
}
