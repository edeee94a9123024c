import { clone } from '@/core/utils/data'
import { join } from '@/core/utils/join'

/**
 * The copy of a record in a form, once the record is another one than before: what somebody has changed stays as he wrote
 * it, all else is as the record has it now.
 */
export const follow = <Data>(written: Data, before: Data, now: Data): Data => clone(join(written, before, now).data)
