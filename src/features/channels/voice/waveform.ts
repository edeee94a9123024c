import WaveSurfer, { type WaveSurferOptions } from 'wavesurfer.js'

/** A colour token, as a canvas wants to have it. */
const colour = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(`--kv-${name}`)

const bars = { barGap: 2, barRadius: 2, hideScrollbar: true } as const

/** The waves of a voice message, which play it too. */
export const createPlayback = (container: HTMLElement, source: Partial<WaveSurferOptions>) =>
  WaveSurfer.create({
    container,
    waveColor: colour('gray-200'),
    progressColor: colour('primary'),
    barWidth: 2,
    barHeight: 4,
    barMinHeight: 4,
    cursorWidth: 0,
    height: 19,
    ...bars,
    ...source,
  })

/** The waves of a recording, first live and then to listen to. */
export const createRecording = (container: HTMLElement, plugins: WaveSurferOptions['plugins']) =>
  WaveSurfer.create({
    container,
    waveColor: colour('gray-200'),
    progressColor: colour('primary'),
    barWidth: 3,
    barHeight: 5,
    barMinHeight: 1,
    cursorWidth: 0,
    height: 21,
    plugins,
    ...bars,
  })
