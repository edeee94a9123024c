/*
 * Packs files into a ZIP archive in memory. Each file gives a body, which is a header with name
 * and content, and an entry in a list. The archive is the bodies, then the list, then an end
 * record that tells where the list begins.
 */
import { crc32 } from 'node:zlib'

interface Packed {
  name: string
  content: Uint8Array
}

/**
 * Bytes that `write` doesn't set stay zero.
 */
const record = (length: number, write: (view: DataView) => void, ...parts: Uint8Array[]) => {
  const head = new Uint8Array(length)
  write(new DataView(head.buffer))
  return [head, ...parts]
}
const sizeOf = (parts: Uint8Array[]) => parts.reduce((sum, { length }) => sum + length, 0)

/** Several files as one, without making them smaller. */
export function zip(files: readonly Packed[]): Uint8Array<ArrayBuffer> {
  const bodies: Uint8Array[] = []
  const list: Uint8Array[] = []
  for (const { name, content } of files) {
    const title = new TextEncoder().encode(name)
    // Taken before this body is pushed, so it is where the body begins. After a first file `a.txt`
    // of 3 bytes it is 30 + 5 + 3 = 38.
    const place = sizeOf(bodies)
    // the same in both places: names are UTF-8, no packing, no time, then what is inside
    const describe = (view: DataView, at: number) => {
      view.setUint16(at, 20, true)
      view.setUint16(at + 2, 0x0800, true)
      view.setUint16(at + 8, 0x21, true)
      view.setUint32(at + 10, crc32(content), true)
      // Packed and unpacked size are equal, as nothing is compressed.
      view.setUint32(at + 14, content.length, true)
      view.setUint32(at + 18, content.length, true)
      view.setUint16(at + 22, title.length, true)
    }
    const body = (view: DataView) => {
      view.setUint32(0, 0x04034b50, true)
      describe(view, 4)
    }
    const entry = (view: DataView) => {
      view.setUint32(0, 0x02014b50, true)
      view.setUint16(4, 20, true)
      // An entry has one more two-byte field in front, so the common part starts at 6 instead of
      // 4.
      describe(view, 6)
      view.setUint32(42, place, true)
    }
    bodies.push(...record(30, body, title, content))
    list.push(...record(46, entry, title))
  }
  const end = (view: DataView) => {
    view.setUint32(0, 0x06054b50, true)
    view.setUint16(8, files.length, true)
    view.setUint16(10, files.length, true)
    view.setUint32(12, sizeOf(list), true)
    // The list follows the bodies directly, so their size is its offset.
    view.setUint32(16, sizeOf(bodies), true)
  }
  const parts = [...bodies, ...list, ...record(22, end)]
  const whole = new Uint8Array(sizeOf(parts))
  let place = 0
  for (const part of parts) {
    whole.set(part, place)
    place += part.length
  }
  return whole
}
