import { t } from '@/core/text/texts'
import { copyText } from '@/core/utils/copyText'
import { notice } from './notices'

/**
 * Copies a text, says so, and returns whether it worked. A browser that refuses gets no words: the text stays on the
 * screen, to be copied by hand. Inside a modal, `container` is an element of it.
 */
export const copyAndTell = (text: string, told = t('global.clipboard'), container?: HTMLElement): Promise<boolean> =>
  copyText(text, container).then(
    () => {
      notice({ type: 'success', title: told })
      return true
    },
    () => false,
  )
