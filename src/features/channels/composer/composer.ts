import { inject, provide, type InjectionKey } from 'vue'

/** What the parts of a chat ask of the place where one writes. */
export interface Composer {
  /** The next message answers this one. */
  replyTo: (uuid: string) => void
  /** Opens the settings that say who may write. */
  openTwoWaySettings: () => void
  /** Puts the cursor into the text field. Whoever draws the field says how. */
  focus: () => void
}

const key: InjectionKey<Composer> = Symbol('composer')

export const provideComposer = (composer: Composer) => provide(key, composer)
/** Missing where a message is shown outside of its chat. */
export const useComposer = () => inject(key, undefined)
