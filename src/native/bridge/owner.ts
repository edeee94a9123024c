/** What the phone's operations need of the stores above them. Handed over when the application starts. */
export interface PhoneOwner {
  /** Whether a sign-in token is at hand, if need be a stored one. */
  isSignedIn(): boolean
  /** What is known of this device; it outlives the page. */
  device: {
    readonly firebaseToken: string | null
    readonly consent: string | null
    saveFirebaseToken(token: string): void
    removeFirebaseToken(): void
    saveNotificationConsent(consent: string): void
  }
  /** Registers the device with the platform, with what is stored where nothing is given. */
  savePushToken: (known?: { token?: string; consentState?: string | null }) => Promise<boolean>
}

let present: PhoneOwner | undefined

export const connectPhoneOwner = (owner: PhoneOwner) => void (present = owner)

export function phoneOwner(): PhoneOwner {
  if (!present) throw new Error('The phone was asked before the application had started')
  return present
}

export const isInitUserAuthenticated = () => Promise.resolve(phoneOwner().isSignedIn())
