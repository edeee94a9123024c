/**
 * Supplies the first names and surnames from which people.ts and large.ts put together their
 * invented people. Each list is one string split at single spaces, so a name can't contain a
 * space, and a doubled space would add an empty name.
 */
export const GIRLS =
  'Mia Emma Lina Ella Leni Clara Marie Lea Ida Amelie Sophie Charlotte Zoe Frieda Paula Elif Aylin Nora Mila Hanna Greta Jana Luisa Mathilda Romy Sara Yasmin Helena Johanna Merle'.split(
    ' ',
  )
export const BOYS =
  'Noah Leon Paul Elias Finn Emil Luis Jonas Theo Felix Anton Oskar Jakob Moritz Henry Mats Emir Can Samuel Julian David Levi Milan Karl Lukas Erik Ali Jannis Vincent Hannes'.split(
    ' ',
  )
export const WOMEN =
  'Sabine Katrin Nicole Claudia Susanne Birgit Heike Melanie Sandra Andrea Petra Christina Daniela Julia Silke Tanja Ayse Monika Ulrike Kerstin'.split(
    ' ',
  )
export const MEN =
  'Thomas Michael Stefan Andreas Markus Frank Christian Peter Jens Torsten Uwe Daniel Martin Mehmet Ralf Holger Matthias Sven Oliver Jan'.split(
    ' ',
  )
/**
 * people.ts draws from this list as it is, while large.ts adds three more surnames to its own
 * copy.
 */
export const SURNAMES =
  'Schneider Fischer Wagner Becker Schulz Hoffmann Koch Richter Klein Wolf Neumann Schwarz Zimmermann Braun Hofmann Hartmann Lange Krause Lehmann Werner Krüger Maier Walter Huber Kaiser Fuchs Peters Lang Scholz Möller Weiß Jung Hahn Vogel Friedrich Günther Demir Kowalski Petrov Nguyen Öztürk Haas Graf Heinrich Seidel Winkler Engel Horn Busch Bergmann'.split(
    ' ',
  )
