import { AuthenticatorApi } from '@/api/AuthenticatorApi'
import { notice } from '@/core/notices/notices'
import { t } from '@/core/text/texts'
import { uuid } from '@/core/utils/uuid'
import { addCode } from './storedCodes'

/** Gives a setup key to the service, which keeps it from then on. Tells whether it did. */
export async function registerKey(typed: string, name: string): Promise<boolean> {
  const key = uuid()
  try {
    await AuthenticatorApi.postRegisterCode({ key, secret: typed.replace(/\s/g, ''), issuer: 'RAZ' })
  } catch {
    notice({ type: 'error', text: t('authenticator.start.description_error') })
    return false
  }
  addCode({ uuid: key, name })
  return true
}
