/** A small landscape, drawn at any size. */
export const pictureOf = (sky: string, hill: string, size: number) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 40 40"><path fill="${sky}" d="M0 0h40v40H0z"/><circle cx="28" cy="12" r="5" fill="#ffd166"/><path fill="${hill}" d="M0 30 12 18l10 9 6-5 12 10v8H0z"/></svg>`,
  )}`
