const kinds = {
  person: 8000,
  school: 9000,
  channel: 8100,
  message: 8200,
  file: 8300,
  conference: 8400,
  lead: 8500,
  survey: 8600,
  question: 8610,
  option: 8620,
  news: 8700,
  absence: 8800,
}

/** Records are easy to tell apart, and those made later sort behind. */
export const uuid = (kind: keyof typeof kinds, id: number) =>
  `00000000-0000-4000-${kinds[kind]}-${String(id).padStart(12, '0')}`
