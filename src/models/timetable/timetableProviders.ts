interface Choice {
  title: string
  /** an example, or for a switch its state; both go along when nobody changes them */
  placeholder: string | boolean
  variable: string
}

/** Something that the upload of a timetable asks for. */
export type UploadInput = {
  /** name of the form's field */
  variable: string
  hover_text?: string
} & (
  | { type: 'file'; title: string; filter: { name: string; extensions: string[] }[]; ignore_watcher?: true }
  | { type: 'folder'; title: string; filterFunc: (file: File) => boolean }
  | { type: 'strings' | 'options'; strings: Choice[] }
)

interface UploadInterface {
  inputs: UploadInput[]
  /** Gives each file of an input a field of its own. */
  rename?: Record<string, (file: File) => string>
}

interface Provider {
  /** Without one, the program's files cannot be uploaded here. */
  interface?: () => UploadInterface
  name: string
  /** A school may say that its timetable comes from there. */
  choosable: boolean
}

/** by which the platform knows the project file of Virmo */
const virmoField = 'vmx-remote'

const file = (variable: string, title: string, extensions: string[], hover_text?: string): UploadInput => ({
  type: 'file',
  variable,
  title,
  filter: extensions.map((extension) => ({ name: extension, extensions: [extension] })),
  ...(hover_text !== undefined && { hover_text }),
})

const schoolYear = (variable: string, begin: string, end: string): UploadInput => ({
  type: 'strings',
  variable,
  strings: [
    { title: 'Schuljahr-Start', placeholder: begin, variable: 'year_begins_at' },
    { title: 'Schuljahr-Ende', placeholder: end, variable: 'year_ends_at' },
  ],
})

const only =
  (...input: Parameters<typeof file>) =>
  () => ({ inputs: [file(...input)] })

const indiware = (): UploadInterface => ({
  inputs: [
    file('indiware-tt', 'Aktuellen Stundenplan auswählen', ['xml'], 'Bitte wählen Sie die Stundenplanexportdatei aus'),
    {
      type: 'folder',
      variable: 'indiware-vp',
      title: 'Vertretungsplan-Ordner (VP-Klassen -> XML+)',
      filterFunc: ({ name }) => name.startsWith('Vertretungsplan Sch'),
      hover_text: 'Wählen Sie das Verzeichnis aus, in dem Sie die XML-Dateien abspeichern.',
    },
  ],
  rename: {
    'indiware-vp': ({ name }) => `indiware-vp-${name.replace('Vertretungsplan Schüler', '').replace('.xml', '')}`,
  },
})

function indiware4(): UploadInterface {
  const { inputs, rename } = indiware()
  const ignored = (...input: Parameters<typeof file>) => ({ ...file(...input), ignore_watcher: true }) as UploadInput
  return {
    rename,
    inputs: [
      ...inputs,
      ignored('timeframe_path', 'Zeit-Rahmen importieren', ['json'], 'Bitte wählen Sie den Timepathexport aus'),
      ignored(
        'schooldays',
        'Schultage importieren',
        ['csv'],
        'Bitte exportieren Sie die Schultage unter Stammdaten->Schultage',
      ),
      schoolYear('indiware-schoolyear', '01.08.2019', '31.07.2020'),
    ],
  }
}

const virmoProject = (): UploadInterface => ({
  inputs: [
    file(
      virmoField,
      'Aktuelle .vmx- oder .virmo-Datei auswählen',
      ['vmx', 'virmo'],
      'Bitte wählen Sie Ihre Virmo Arbeitsdatei aus',
    ),
    {
      type: 'options',
      variable: 'virmo-options',
      strings: [
        { title: "Vertretungen mit 'Nicht drucken' importieren", placeholder: true, variable: 'show_dont_print' },
      ],
    },
  ],
})

const turboPlanner = (): UploadInterface => ({
  inputs: [
    file(
      'turbo-planner-exp',
      'Aktuellen Stundenplan auswählen',
      ['exp'],
      'Bitte wählen Sie die Stundenplanexportdatei aus',
    ),
    file(
      'turbo-planner-vp',
      'Aktuellen Vertretungsplan auswählen',
      ['csv'],
      'Bitte wählen Sie den CSV Vertretungsplan-Export aus',
    ),
    file('turbo-planner-hours', 'Zeitraster auswählen', ['csv']),
    schoolYear('turbo-planner-schoolyear', '01.08.2020', '31.07.2021'),
  ],
})

const asc = (): UploadInterface => ({
  inputs: [
    file('asc-xlsx', 'Excel-Export', ['xlsx'], 'File -> Export -> MS Excel'),
    file('asc-xml', 'aSc Timetables XML Database', ['xml'], 'File -> Export -> aSc Timetables XML Database'),
    file('asc-vp-xml', 'aSc XML - Vertretungen', ['xml'], ''),
    schoolYear('asc-schoolyear', '01.08.2020', '31.07.2021'),
  ],
})

/** The programs from which timetables come. */
export const timetableProviders: Readonly<Record<string, Provider>> = {
  'virmo-remote': { interface: virmoProject, name: 'Virmo', choosable: false },
  virmo: { name: 'Virmo', choosable: true },
  'kivo-planner': { name: 'Kivo-Planer', choosable: true },
  'zovarur-6': {
    interface: only('zovarur6-file', 'Zovarur-Datei', ['zovarur'], 'Bitte wählen Sie die Zovarur Datei aus'),
    name: 'Zovarur 6',
    choosable: true,
  },
  'indiware-5': { interface: indiware, name: 'Indiware 5', choosable: true },
  'indiware-6': { interface: indiware, name: 'Indiware 6', choosable: true },
  fenra: {
    interface: only('fenra-file', 'Fenra-Dump', ['json'], 'Bitte wählen Sie die Fenra Dump Datei aus'),
    name: 'Fenra',
    choosable: true,
  },
  'generic-api': {
    interface: only('kivo-generic-file', 'generic-api', ['json'], 'Bitte wählen Sie die Generic API Dump aus'),
    name: 'Generic API',
    choosable: true,
  },
  asc: { interface: asc, name: 'aSc', choosable: true },
  'turbo-planner': { interface: turboPlanner, name: 'Turboplaner', choosable: true },
  'indiware-4': { interface: indiware4, name: 'Indiware 4', choosable: true },
  'kivo-csv': { name: 'Kivo CSV', choosable: true },
  'time-2007': {
    interface: only('time-2007-mdb', 'MDB-Datei (aus Aktenkoffer)', ['mdb'], 'File -> Export -> Aktenkoffer'),
    name: 'Time2007',
    choosable: true,
  },
  'kivo-v3': { name: 'Kivo V3', choosable: false },
  'web-virmo': {
    interface: only('web-virmo-file', 'WebVirmo-Export-File', ['json'], 'Bitte wählen Sie die WebVirmo Dump Datei aus'),
    name: 'WebVirmo',
    choosable: true,
  },
}
