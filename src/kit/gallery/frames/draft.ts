import type { InjectionKey } from 'vue'

/** What the steps of the sample share. */
export const sampleDraft: InjectionKey<{ name: string; reason: string }> = Symbol('sample draft')
