import { marked } from 'marked'

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
const plain = (content: string) => content.replace(/[&<>"]/g, (sign) => entities[sign]!)

/** What people typed in a chat, as markup: their own signs stay signs, addresses become links. */
export const rendered = (content: string) =>
  plain(content)
    .replace(/https?:\/\/[^\s<]*[^\s<.,;:!?)]/g, (address) => `<a href="${address}" target="_blank">${address}</a>`)
    .replace(/\n/g, '<br>')

/** A longer text in Markdown, in which nobody writes markup of his own. */
export const renderedArticle = (content: string) =>
  marked.parse(
    content.replace(/[&<]/g, (sign) => entities[sign]!),
    { async: false, breaks: true, gfm: true },
  )
