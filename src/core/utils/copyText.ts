/** Puts a text on the clipboard. Inside a modal, `container` is an element of it, since the modal keeps the focus. */
export async function copyText(text: string, container: HTMLElement = document.body): Promise<void> {
  const isWritten = () =>
    navigator.clipboard.writeText(text).then(
      () => true,
      () => false,
    )
  if ('clipboard' in navigator && (await isWritten())) return
  // older web views, those that refuse, and pages without HTTPS
  const field = Object.assign(document.createElement('textarea'), { value: text, readOnly: true })
  container.append(field)
  field.select()
  const done = document.execCommand('copy')
  field.remove()
  if (!done) throw new Error('The browser refused to copy')
}
