/*
 * Keeps the state of an upload form for the program that system() names. The program's inputs
 * decide which files and choices there are; choose() and the bound choices fill them, isValid()
 * and isReady judge them, and body() turns them into one form to send. Files are replaced as a
 * whole record, because the shallow ref does not notice changes inside it.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { hasType } from '@/kit/files/chosenFile'
import { timetableProviders, type UploadInput } from '@/models/timetable/timetableProviders'

type Files = Readonly<Record<string, readonly File[]>>

const typesOf = (input: UploadInput) =>
  input.type === 'file' ? input.filter.flatMap(({ extensions }) => extensions) : []

/** What a timetable program's files ask for, and what somebody has chosen so far, by the name of the input. */
export function useUploadForm(system: () => string) {
  const program = computed(() => timetableProviders[system()]?.interface?.())
  const inputs = computed(() => program.value?.inputs ?? [])

  const files = shallowRef<Files>({})
  const choices = ref<Record<string, Record<string, string | boolean>>>({})
  function reset() {
    files.value = {}
    choices.value = Object.fromEntries(
      inputs.value.flatMap((input) =>
        'strings' in input
          ? [[input.variable, Object.fromEntries(input.strings.map((choice) => [choice.variable, choice.placeholder]))]]
          : [],
      ),
    )
  }
  // Runs at once to fill in the defaults, and again when another program brings other inputs, so
  // files never carry over.
  watch(inputs, reset, { immediate: true })

  const filesOf = ({ variable }: UploadInput) => files.value[variable] ?? []
  function choose(input: UploadInput, chosen: readonly File[]) {
    const wanted = input.type === 'folder' ? chosen.filter(input.filterFunc) : chosen
    files.value = { ...files.value, [input.variable]: wanted }
  }

  /** whether what was chosen has the right type; a folder has none */
  function isValid(input: UploadInput): boolean | undefined {
    const types = typesOf(input)
    const chosen = filesOf(input)
    return types.length && chosen.length ? chosen.every(({ name }) => hasType(name, types)) : undefined
  }
  // A folder or a set of choices gives undefined: it neither blocks nor suffices. [true,
  // undefined] is ready, [undefined] and [true, false] are not.
  const isReady = computed(() => {
    const marks = inputs.value.map(isValid)
    return marks.includes(true) && !marks.includes(false)
  })

  function body(): FormData {
    const form = new FormData()
    for (const input of inputs.value) {
      const { variable } = input
      // A renamed input gets its field name from each file, so several files of one folder can
      // have different names.
      const fieldOf = program.value?.rename?.[variable] ?? (() => variable)
      if ('strings' in input) form.append(variable, JSON.stringify(choices.value[variable]))
      else for (const file of filesOf(input)) form.append(fieldOf(file), file)
    }
    return form
  }

  return reactive({ inputs, choices, typesOf, filesOf, choose, isValid, isReady, body, reset })
}
export type UploadForm = ReturnType<typeof useUploadForm>
