interface Sized {
  size?: number | null
  extension?: string | null
}

/** In megabytes, "1.50MB". The smallest file has some size too. */
export function getSize(bytes: number | null | undefined): string | undefined {
  if (!bytes) return undefined
  return `${Math.max(bytes / 1024 / 1024, 0.01).toFixed(2)}MB`
}

/** "(PDF, 1.50MB)" */
export function getFileTypeAndSize({ size, extension }: Sized): string {
  const parts = [extension?.toUpperCase(), getSize(size)].filter(Boolean)
  return size ? `(${parts.join(', ')})` : ''
}
