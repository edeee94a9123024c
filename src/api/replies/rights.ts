/** What the signed-in user may do with a record: 1 for each action that is granted. */
export type Rights = Readonly<Record<string, number | boolean | undefined>>
