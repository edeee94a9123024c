const routesOf = (steps: string[]) => steps.map((step) => `add-child-${step}`)

/** What the wizard asks about a child. Who is registered already has a name and a class. */
export const stepTypes = {
  register: routesOf(['activation-key', 'name', 'grade', 'relation']),
  alreadyRegistrated: routesOf(['activation-key', 'relation']),
}
