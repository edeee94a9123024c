/** What the signed-in user may do with a record, as the server says: 1 for yes. */
export type Permissions = Record<string, unknown>

/** Only the number 1 allows something; whatever is missing is forbidden. */
export const can = (action: string, record: { can?: Permissions | null } | null | undefined): boolean =>
  record?.can?.[action] === 1
