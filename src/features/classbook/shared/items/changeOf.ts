import { t } from '@/core/text/texts'

/** What a row says about what became of it since. */
export function changeOf(
  kind: 'homework' | 'notices',
  { deleted_at, meta }: { deleted_at?: string | null; meta: { last_updated_at?: string | null } },
): string | undefined {
  if (deleted_at) return t(`classbook.${kind}.deleted`)
  return meta.last_updated_at ? t('global.edited') : undefined
}
