/** Compares dotted versions number by number, so that 3.10 comes after 3.4: below 0 when the first is the older one. */
export function compareVersions(first: string, second: string): number {
  const [one, other] = [first, second].map((version) => version.split('.').map((part) => parseInt(part) || 0))
  const length = Math.max(one!.length, other!.length)
  for (let part = 0; part < length; part++) {
    const difference = (one![part] ?? 0) - (other![part] ?? 0)
    if (difference) return difference
  }
  return 0
}
