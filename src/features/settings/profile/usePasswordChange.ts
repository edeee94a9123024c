import { isRefused } from '@/core/http/requestError'
import { useSendOnce } from '@/core/http/sendOnce'
import { changePassword } from '@/models/people/account'
import { me_id } from '@/models/people/me'

/**
 * Changes a password. Where the answer was lost, one's own may be the new one already, and the old one, typed once more,
 * would be called wrong.
 */
export function usePasswordChange(userId: () => number) {
  /** Answers with the password that holds now. */
  async function change(current: string, wanted: string): Promise<string> {
    await changePassword(current, wanted, userId())
    return wanted
  }
  async function find(_since: Date, _current: string, sent: string): Promise<string | undefined> {
    // for somebody else's he types his own, which stays as it is: another try does no harm
    if (userId() !== me_id.value) return undefined
    try {
      // the platform takes this only if it holds already
      await changePassword(sent, sent, userId(), { showMessages: false })
      return sent
    } catch (failure) {
      if (isRefused(failure)) return undefined
      throw failure
    }
  }
  return useSendOnce(change, find, (holding, _current, wanted) => change(holding, wanted))
}
