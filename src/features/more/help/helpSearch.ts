import type { InjectionKey, Ref } from 'vue'

/** What somebody looks for on the start page. He finds it again when he comes back from an article. */
export const helpSearch: InjectionKey<Ref<string>> = Symbol('help search')
