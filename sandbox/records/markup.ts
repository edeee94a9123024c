import { Marked, type Tokens } from 'marked'
import type { Message } from './message.ts'

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
const plain = (content: string) => content.replace(/[&<>"]/g, (sign) => entities[sign]!)

const link = (address: string, words: string) =>
  /^(https?:|mailto:|tel:)/i.test(address) ? `<a href="${plain(address)}" target="_blank">${words}</a>` : words

/** What people write is text: their own signs stay signs, whatever they mean in markup, and no picture loads by itself. */
const markdown = new Marked({
  breaks: true,
  gfm: true,
  tokenizer: { html: () => undefined, tag: () => undefined, code: () => undefined },
  renderer: {
    text(token: Tokens.Text | Tokens.Escape) {
      return 'tokens' in token && token.tokens ? this.parser.parseInline(token.tokens) : plain(token.text)
    },
    link({ href, tokens }: Tokens.Link) {
      return link(href, this.parser.parseInline(tokens))
    },
    image: ({ href, text }: Tokens.Image) => link(href, plain(text || href)),
    list({ ordered, start, items }: Tokens.List) {
      // "2. Stunde: Sport" is no list
      if (ordered && items.length === 1) return `<p>${start}. ${this.parser.parse(items[0]!.tokens)}</p>\n`
      return false
    },
  },
})

/** A longer text with headings, lists, quotes and tables. "#Titel" is a heading too. */
export const renderedArticle = (content: string) =>
  markdown.parse(content.replace(/^(#{1,6})(?=\p{L})/gmu, '$1 '), { async: false })

/** The same for a message. A single paragraph goes without its frame, so that the time can stand behind it. */
export const rendered = (content: string) => renderedArticle(content).replace(/^<p>((?:(?!<\/?p>)[^])*)<\/p>\n$/, '$1')

/** What the platform itself says in a chat. */
const announced: Record<string, string> = {
  'oneway.enabled': 'Der Chat ist geschlossen.',
  'oneway.disabled': 'Der Chat ist offen.',
}

/** A message as markup. */
export function renderedMessage({ type, content }: Pick<Message, 'type' | 'content'>): string {
  if (type === 'KNOCK') return 'Hier möchte jemand schreiben.'
  return type === 'HINT' ? (announced[content] ?? '') : rendered(content)
}
