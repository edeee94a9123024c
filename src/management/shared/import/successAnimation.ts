const frames = 540
const size = 360
/** so long does each pair of rings turn */
const turn = 135

type Keyframe = { t: number; s: number[]; i?: object; o?: object }
const fixed = (k: number | number[]) => ({ a: 0, k })
const still = { a: fixed([0, 0, 0]), s: fixed([100, 100, 100]) }
const even = { i: { x: [1], y: [1] }, o: { x: [0], y: [0] } }
/** from one value to the next, at a constant pace */
const moving = (...points: [frame: number, ...values: number[]][]) => ({
  a: 1,
  k: points.map(([t, ...s]): Keyframe => ({ t, s, ...even })),
})
const place = { ty: 'tr', p: fixed([0, 0]), a: fixed([0, 0]), s: fixed([100, 100]), r: fixed(0), o: fixed(100) }

/** Its colours come from the style sheet, by the class. */
const colour = fixed([0, 0, 0, 1])

interface Shown {
  name: string
  from: number
  to: number
  /** of one whole turn, in degrees; the other way round when negative */
  angle: number
  opacity: object
  shapes: object[]
}

const layer = ({ name, from, to, angle, opacity, shapes }: Shown, index: number) => ({
  ddd: 0,
  ty: 4,
  sr: 1,
  st: 0,
  ao: 0,
  bm: 0,
  ind: index + 1,
  nm: `${name} ${index + 1}`,
  cl: `animation-${name}`,
  ip: from,
  op: to,
  ks: { ...still, o: opacity, p: fixed([size / 2, size / 2, 0]), r: moving([from, 0], [to, angle]) },
  shapes: [{ ty: 'gr', nm: name, it: [...shapes, place] }],
})

/** An open ring with round ends. */
const ring = (pair: number, radius: number, part: number, angle: number): Shown => {
  const from = pair * turn
  const to = (pair + 1) * turn
  return {
    name: 'ring',
    from,
    to,
    angle,
    // one pair goes as the next one comes
    opacity: moving([from, 0], [from + 12, 100], [to - 12, 100], [to, 0]),
    shapes: [
      { ty: 'el', d: 1, p: fixed([0, 0]), s: fixed([2 * radius, 2 * radius]) },
      { ty: 'tm', s: fixed(0), e: fixed(part), o: fixed(0), m: 1 },
      { ty: 'st', c: colour, o: fixed(100), w: fixed(10), lc: 2, lj: 2 },
    ],
  }
}

/** A soft shape with four bows: how far each of its corners is from the middle, and how round it is there. */
function blob([top, right, bottom, left]: [number, number, number, number], bow: number, angle: number): Shown {
  const corners = [
    [0, -top],
    [right, 0],
    [0, bottom],
    [-left, 0],
  ]
  const across = [
    [bow, 0],
    [0, bow],
    [-bow, 0],
    [0, -bow],
  ]
  const path = { c: true, v: corners, o: across, i: across.map((way) => way.map((value) => -value)) }
  return {
    name: 'blob',
    from: 0,
    to: frames,
    angle,
    opacity: fixed(100),
    shapes: [
      { ty: 'sh', ks: { a: 0, k: path } },
      { ty: 'fl', c: colour, o: fixed(100), r: 1 },
    ],
  }
}

/** Rings that turn over a soft shape while the platform works through a list. The player wants this form. */
export const schoolYearChangeSuccessAnimation = {
  v: '5.6.10',
  nm: 'success',
  ddd: 0,
  assets: [],
  markers: [],
  fr: 60,
  ip: 0,
  op: frames,
  w: size,
  h: size,
  layers: [
    ring(0, 84, 70, 360),
    ring(0, 58, 45, -360),
    ring(1, 84, 30, -360),
    ring(1, 58, 75, 360),
    ring(2, 84, 85, 360),
    ring(2, 58, 25, 360),
    ring(3, 84, 50, -360),
    ring(3, 58, 50, 360),
    blob([138, 126, 118, 132], 76, 360),
    blob([150, 138, 156, 130], 84, -360),
  ].map(layer),
}
