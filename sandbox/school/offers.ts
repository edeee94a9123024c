/**
 * Builds the offers that schools can add, each from a few words and two colours. Icon and image
 * are small SVG drawings packed into data URLs, so no image files are needed. The words go into
 * the SVG as they are, which means a title has to do without characters such as & or <.
 */
const picture = (words: string, color: string, width = 320, size = 28) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="180"><rect width="${width}" height="180" fill="${color}"/><text x="${width / 2}" y="${90 + size / 3}" fill="white" font-size="${size}" font-family="sans-serif" text-anchor="middle">${words}</text></svg>`,
  )}`

/**
 * The number has to be a single digit to keep the uuid well formed, and the title a single word,
 * since it also becomes the host name of the links. The pitch parameter ends up in subtitle and
 * link_description, while the field called pitch holds the same trial text for every offer.
 */
const offer = (
  number: number,
  title: string,
  company_name: string,
  pitch: string,
  color: string,
  link_color: string,
) => ({
  uuid: `00000000-0000-4000-8b00-00000000000${number}`,
  title,
  subtitle: pitch,
  company_name,
  pitch: '30 Tage kostenlos testen',
  icon: picture(title[0]!, color, 180, 96),
  image: picture(title, color),
  description: `${title} hilft Schulen im Alltag. Nach dem Hinzufügen finden alle den Link unter „Mehr“.`,
  privacy_text: 'Es werden keine Daten aus Kivo weitergegeben.',
  privacy_url: `https://${title.toLowerCase()}.example/datenschutz`,
  privacy_option_0: 'Server in Deutschland',
  privacy_option_1: 'Keine Werbung',
  privacy_option_2: 'Löschung auf Wunsch',
  privacy_option_3: '',
  link_url: `https://${title.toLowerCase()}.example`,
  link_description: pitch,
  link_color,
  link_filters: '',
})
/**
 * Derived from the function, so a field added there belongs to the type at once.
 */
export type Offer = ReturnType<typeof offer>

/** What partners offer to schools. */
export const OFFERS: Offer[] = [
  offer(1, 'Lernkiste', 'Lernkiste GmbH', 'Übungen zu allen Fächern', '#1b6e6a', 'teal'),
  offer(2, 'Mensaplan', 'Küchenwerk eG', 'Essen bestellen und bezahlen', '#b4560f', 'orange'),
  offer(3, 'Atelier', 'Studio Farbe', 'Gemeinsam zeichnen', '#7a3fa0', 'violet'),
]
