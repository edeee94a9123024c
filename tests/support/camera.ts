/** What a portal shows as a QR code: otpauth://totp/Portal?secret=ABCDEFGHIJKLMNOP. Each line of it is a number. */
const code =
  '8u3szj 4ibubl 6h05lp 6h9o4d 6hfwil 4iov9d 8tz2pr edj4 8etehp 8iva7n 61aba6 5b66pd 768mxa 78abwv 2ufdxf ' +
  'vfeey 3pu0pm 3rz9cy 53zluo 14shjz 48fugu uhav 8tj8ly 4itkwr 6gq0ot 6hha5t 6hdoel 4j0vc2 8trnyq'

/** For journeys: a camera that looks at this code. `addInitScript(installCamera, shownCode)` */
export const shownCode = code.split(' ').map((line) => parseInt(line, 36).toString(2).padStart(29, '0'))

// runs in the page as it stands here: it may use nothing from outside
export function installCamera(lines: string[]): void {
  const canvas = Object.assign(document.createElement('canvas'), { width: 400, height: 400 })
  const pen = canvas.getContext('2d')!
  const draw = () => {
    pen.fillStyle = 'white'
    pen.fillRect(0, 0, 400, 400)
    pen.fillStyle = 'black'
    lines.forEach((line, y) => [...line].forEach((dot, x) => dot === '1' && pen.fillRect(84 + x * 8, 84 + y * 8, 8, 8)))
  }
  navigator.mediaDevices.getUserMedia = () => {
    setInterval(draw, 100)
    return Promise.resolve(canvas.captureStream())
  }
}
