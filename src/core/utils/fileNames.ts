/**
 * Marks that turn the direction of what follows them. With one, a program called "…fdp.exe" would read as if it were
 * "…exe.pdf".
 */
const turns = /[\u202A-\u202E\u2066-\u2069]/g

/** The name of a file, or its whole path, as people may see it. */
export const readableName = <Name extends string | null | undefined>(name: Name) =>
  name?.replace(turns, '') as Name extends string ? string : Name
