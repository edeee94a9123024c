/** The pages with a card that explains them, and the name of its texts. */
export const infoCards: Partial<Record<string, string>> = {
  feed: 'news',
  timetable: 'timetable',
  channels: 'chat',
  'lite-channels': 'groups',
  'cloud-group-view-lite': 'cloud',
}
