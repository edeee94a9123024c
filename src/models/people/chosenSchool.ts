import { ref } from 'vue'
import type { SchoolReply } from '@/api/replies/people'

/** The school of the pages before the sign-in. */
export const chosenSchool = ref<SchoolReply | null>(null)
