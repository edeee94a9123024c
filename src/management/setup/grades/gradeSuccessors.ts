/** In place of a class: its pupils leave the school. */
export const LEAVES = 'delete'

const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => from + index)
const plain = String
const padded = (number: number) => plain(number).padStart(2, '0')

/** "7b" becomes "8b", and "07b" becomes "08b". */
const oneUp = (all: number[], letters: string[], write: (number: number) => string) =>
  all.flatMap((number) =>
    letters.map((letter): [string, string[]] => [write(number) + letter, [write(number + 1) + letter]]),
  )

const letters = [...'abcdefgh']
const oneYearUp = (name: string, years: [from: string, to: string][]) =>
  years.map(([from, to]): [string, string[]] => [`${name} ${from}`, [`${name} ${to}`]])
const labelledYears: [string, string][] = [
  ['17/18', '18/19'],
  ['18/19', '19/20'],
  ['19/20', '20/21'],
  ['21/22', '22/23'],
]

/**
 * What the usual classes are called in the next school year, by their names in lower case. Where there are several
 * names, the new year decides which of them it has.
 */
const gradeSuccessorTable = new Map<string, readonly string[]>([
  ...oneUp(numbers(0, 13), [''], plain),
  ...oneUp(numbers(0, 12), letters, plain),
  ...oneUp(numbers(2, 9), [''], padded),
  ...oneUp(numbers(1, 9), letters, padded),

  // here a school ends, or its classes do
  ...letters.flatMap((letter): [string, string[]][] => [
    [`4${letter}`, [`5${letter}`, LEAVES]],
    [`04${letter}`, [`05${letter}`, LEAVES]],
    [`10${letter}`, ['11', 'Q1', LEAVES]],
    [`12${letter}`, [`12${letter}`, LEAVES]],
  ]),
  ['12', ['13', LEAVES]],
  ['13', [LEAVES]],
  ['ef', ['q1']],
  ['q1', ['q2']],
  ['q2', [LEAVES]],

  ...['ab', 'mss', 'abgänger'].flatMap((name) => oneYearUp(name, labelledYears)),
  ...['ag', 'daz', 'klasse'].map((name): [string, string[]] => [name, [name]]),
  ...['austritt', 'schüler ohne klasse', 'kinder ohne kita-gruppe'].map((name): [string, string[]] => [name, [LEAVES]]),
])

export const successorsOf = (grade: string): readonly string[] => gradeSuccessorTable.get(grade.toLowerCase()) ?? []
