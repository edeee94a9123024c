/*
 * Describes, for the programs a timetable can come from, their names, whether a school may choose
 * them, and which files, folders or texts their upload forms ask for. Entries of the exported
 * table hold a function instead of a finished form, so the texts of a form are looked up when that
 * form is asked for and not when the module loads. Small helpers build single inputs, larger
 * functions combine these into forms, and some entries share a form.
 */
import { textsOf } from '@/core/text/texts'

const { t } = textsOf('management.providers')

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

/**
 * The keys of rename are the variables of inputs, so whoever changes an input's variable must
 * change its key there as well.
 */
interface UploadInterface {
  inputs: UploadInput[]
  /** Gives each file of an input a field of its own. */
  rename?: Record<string, (file: File) => string>
}

interface Provider {
  /** Without one, the program's files cannot be uploaded here. */
  interface?: () => UploadInterface
  /**
   * Not unique: 'virmo-remote' and 'virmo' have the same name, so entries must be told apart by
   * their key.
   */
  name: string
  /** A school may say that its timetable comes from there. */
  choosable: boolean
}

/** by which the platform knows the project file of Virmo */
const virmoField = 'vmx-remote'

/**
 * Makes one filter for each extension: ['vmp', 'vmx'] yields two, each named after its extension.
 * Without a hover_text the property is missing altogether, not present as undefined.
 */
const file = (variable: string, title: string, extensions: string[], hover_text?: string): UploadInput => ({
  type: 'file',
  variable,
  title,
  filter: extensions.map((extension) => ({ name: extension, extensions: [extension] })),
  ...(hover_text !== undefined && { hover_text }),
})

/**
 * The two inner variables are the same in each form that uses this; the outer one, such as
 * 'asc-schoolyear', differs. Begin and end are strings in the order day, month, year.
 */
const schoolYear = (variable: string, begin: string, end: string): UploadInput => ({
  type: 'strings',
  variable,
  strings: [
    { title: t('year_begins'), placeholder: begin, variable: 'year_begins_at' },
    { title: t('year_ends'), placeholder: end, variable: 'year_ends_at' },
  ],
})

const only = (input: UploadInput): UploadInterface => ({ inputs: [input] })

const indiware = (): UploadInterface => ({
  inputs: [
    file('indiware-tt', t('current_timetable'), ['xml'], t('choose_timetable')),
    {
      type: 'folder',
      variable: 'indiware-vp',
      title: t('substitution_folder'),
      // The prefix stops before the ü, so it matches whether that letter is stored as one sign or
      // as two. The rename has to normalize first because it does spell the letter out:
      // 'Vertretungsplan SchülerMo.xml' becomes 'indiware-vp-Mo' in both cases.
      filterFunc: ({ name }) => name.startsWith('Vertretungsplan Sch'),
      hover_text: t('choose_substitution_folder'),
    },
  ],
  rename: {
    // a Mac writes an ü as two signs
    'indiware-vp': ({ name }) =>
      `indiware-vp-${name.normalize().replace('Vertretungsplan Schüler', '').replace('.xml', '')}`,
  },
})

/**
 * Builds on the form that the entries for 5 and 6 use: a change to its inputs or its rename shows
 * up here too.
 */
function indiware4(): UploadInterface {
  const { inputs, rename } = indiware()
  // Takes the arguments of file() and adds the flag. file() is typed as the whole union, of which
  // only the file variant has ignore_watcher; the cast makes the result an UploadInput again.
  const ignored = (...input: Parameters<typeof file>) => ({ ...file(...input), ignore_watcher: true }) as UploadInput
  return {
    rename,
    inputs: [
      ...inputs,
      ignored('timeframe_path', t('time_frame'), ['json'], t('choose_time_frame')),
      ignored('schooldays', t('school_days'), ['csv'], t('choose_school_days')),
      schoolYear('indiware-schoolyear', '01.08.2019', '31.07.2020'),
    ],
  }
}

/**
 * The switch has true as its placeholder, so show_dont_print is on unless somebody turns it off.
 */
const virmoProject = (): UploadInterface => ({
  inputs: [
    file(virmoField, t('project_file'), ['vmp', 'vmx', 'virmo'], t('choose_project_file')),
    {
      type: 'options',
      variable: 'virmo-options',
      strings: [{ title: t('not_printed'), placeholder: true, variable: 'show_dont_print' }],
    },
  ],
})

const turboPlanner = (): UploadInterface => ({
  inputs: [
    file('turbo-planner-exp', t('current_timetable'), ['exp'], t('choose_timetable')),
    file('turbo-planner-vp', t('current_substitutions'), ['csv'], t('choose_substitutions')),
    file('turbo-planner-hours', t('hours'), ['csv']),
    schoolYear('turbo-planner-schoolyear', '01.08.2020', '31.07.2021'),
  ],
})

const asc = (): UploadInterface => ({
  inputs: [
    file('asc-xlsx', 'Excel-Export', ['xlsx'], 'File -> Export -> MS Excel'),
    file('asc-xml', 'aSc Timetables XML Database', ['xml'], 'File -> Export -> aSc Timetables XML Database'),
    file('asc-vp-xml', t('asc_substitutions'), ['xml'], ''),
    schoolYear('asc-schoolyear', '01.08.2020', '31.07.2021'),
  ],
})

/** The programs from which timetables come. */
export const timetableProviders: Readonly<Record<string, Provider>> = {
  'virmo-remote': { interface: virmoProject, name: 'Virmo', choosable: false },
  virmo: { name: 'Virmo', choosable: true },
  'kivo-planner': { name: 'Kivo-Planer', choosable: true },
  'zovarur-6': {
    interface: () => only(file('zovarur6-file', t('zovarur_file'), ['zovarur'], t('choose_zovarur_file'))),
    name: 'Zovarur 6',
    choosable: true,
  },
  'indiware-5': { interface: indiware, name: 'Indiware 5', choosable: true },
  'indiware-6': { interface: indiware, name: 'Indiware 6', choosable: true },
  fenra: {
    interface: () => only(file('fenra-file', 'Fenra-Dump', ['json'], t('choose_fenra_dump'))),
    name: 'Fenra',
    choosable: true,
  },
  'generic-api': {
    // The variable of the input is not derived from the key of the entry: here they are
    // 'kivo-generic-file' and 'generic-api'.
    interface: () => only(file('kivo-generic-file', 'generic-api', ['json'], t('choose_generic_dump'))),
    name: 'Generic API',
    choosable: true,
  },
  asc: { interface: asc, name: 'aSc', choosable: true },
  'turbo-planner': { interface: turboPlanner, name: 'Turboplaner', choosable: true },
  'indiware-4': { interface: indiware4, name: 'Indiware 4', choosable: true },
  'kivo-csv': { name: 'Kivo CSV', choosable: true },
  'time-2007': {
    // The title is looked up by t(), while the hover text is a fixed menu path, the same in each
    // language.
    interface: () => only(file('time-2007-mdb', t('mdb_file'), ['mdb'], 'File -> Export -> Aktenkoffer')),
    name: 'Time2007',
    choosable: true,
  },
  'kivo-v3': { name: 'Kivo V3', choosable: false },
  'web-virmo': {
    interface: () => only(file('web-virmo-file', 'WebVirmo-Export-File', ['json'], t('choose_web_virmo_dump'))),
    name: 'WebVirmo',
    choosable: true,
  },
}
