/** Pages of the platform's makers, which tell more than the application does. */
export const addresses = {
  webinar: 'https://kivo.example/webinar',
  privacy: 'https://kivo.example/datenschutz',
  website: 'https://kivo.example',
  support: 'https://hilfe.kivo.example',
}
