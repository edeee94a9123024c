interface Sized {
  size?: number | null
  extension?: string | null
}

/** In megabytes, "1.50MB". The smallest file has some size too. */
export function getSize(bytes: number | null | undefined): string | undefined {
  if (!bytes) return undefined
  return `${Math.max(bytes / 1024 / 1024, 0.01).toFixed(2)}MB`
}

/** What a folder holds, "(1.50MB)". */
export function getFolderSize(files: readonly Sized[] = []): string {
  if (!files.length) return '(0 MB)'
  const size = getSize(files.reduce((sum, file) => sum + (file.size ?? 0), 0))
  return size ? `(${size})` : ''
}

/** "(PDF, 1.50MB)" */
export function getFileTypeAndSize({ size, extension }: Sized): string {
  const parts = [extension?.toUpperCase(), getSize(size)].filter(Boolean)
  return size ? `(${parts.join(', ')})` : ''
}
