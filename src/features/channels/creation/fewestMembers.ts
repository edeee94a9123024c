/** A group is for more than two; they have their own kind of chat. Its founder doesn't count. */
export const fewestMembers = 2
