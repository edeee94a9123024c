const units = ['Bytes', 'KB', 'MB', 'GB', 'TB']

/** The most that a file may have, "1.5 MB". */
export function formatLimit(bytes: number): string {
  if (!bytes) return '0 Byte'
  const unit = Math.floor(Math.log(bytes) / Math.log(1024))
  return `${Number((bytes / 1024 ** unit).toFixed(2))} ${units[unit]}`
}
