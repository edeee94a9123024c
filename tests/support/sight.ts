type Tell = (entries: object[], observer: object) => void

const watching = new Set<Sight>()

/** Takes the place of the browser's observer. Nothing is ever in view until a test scrolls down. */
export class Sight {
  constructor(readonly tell: Tell) {}
  observe(): void {
    watching.add(this)
  }
  disconnect(): void {
    watching.delete(this)
  }
}

/** Brings everything into view that somebody waits for. */
export const scrollDown = () => [...watching].forEach((sight) => sight.tell([{ isIntersecting: true }], sight))
