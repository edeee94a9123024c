/**
 * Sorts files into kinds by their extension and gives each kind its icon. An ending may stand in
 * one list only, since a later one would replace it in the map.
 */
const extensions = {
  image: 'jpg jpeg png heic bmp gif tif tiff webp eps svg',
  sheet: 'xls xlsx ods numbers csv xlsm',
  music: 'mp3 m4a wav wma amr flac alac opus aac aiff ogg',
  video: 'mp4 mov avi m4v wmv 3gp mkv mpg webm heif flv 3gpp',
  pdf: 'pdf',
  text: 'rtf txt html',
  archive: 'zip rar 7z',
  slide: 'ppt pptx odp key ppsx pptm flipchart pps',
  doc: 'pages doc docx odt docm dotx epub pub',
}
export type FileGroup = keyof typeof extensions | 'other'

/**
 * Turned around for the lookup: "xlsx" leads to `sheet`.
 */
const groups = new Map(
  Object.entries(extensions).flatMap(([group, names]) => names.split(' ').map((name) => [name, group as FileGroup])),
)

interface File {
  extension?: string | null
}

/** What kind of file it is, by the ending of its name. */
export const getFileIconName = (file: File | null | undefined): FileGroup =>
  groups.get(file?.extension?.toLowerCase() ?? '') ?? 'other'

/**
 * "XLSX" gives `sheet` and so `/icons/attachment/sheet.svg`.
 */
export const getIconImage = (name: string) => `/icons/attachment/${name}.svg`
export const getIconImageByFile = (file: File | null | undefined) => getIconImage(getFileIconName(file))
