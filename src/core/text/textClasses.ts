/** What our own texts put on their words. None of it can move or cover anything. */
export const textClasses = new Set([
  ...['font-weight-bold', 'mb-0', 'ml-1', 'primary', 'sr-only', 'text-black'],
  ...['icon', 'icon-16', 'icon-externallink-o', 'icon-info', 'kivo-icon'],
])
