import { computed, ref } from 'vue'
import { users } from './users'

/** Who is signed in. The sign-in says so. */
export const me_id = ref<number | null>(null)
export const me = computed(() => users.find(me_id.value))
