/*
 * Builds small HTML pages: a frame with title and styles, and a list of values that can be its
 * content. Hono's html escapes plain strings put into a template but keeps the results of other
 * html templates as markup. Content therefore has to be made with html; tags in a plain string
 * would show up as text.
 */
import { html } from 'hono/html'

/**
 * Taken from html itself, which gives a promise instead of a string when something inside the
 * template is asynchronous.
 */
type Content = ReturnType<typeof html>

/** A plain page of somebody else's server. */
export const document = (title: string, content: Content) =>
  html`<!doctype html>
    <html lang="de">
      <head>
        <meta name="viewport" content="width=device-width" />
        <title>${title}</title>
        <style>
          body {
            font: 1rem/1.5 system-ui;
            max-width: 26rem;
            margin: 3rem auto;
            padding: 0 1rem;
            color: #222;
          }
          a,
          button {
            display: block;
            box-sizing: border-box;
            width: 100%;
            margin: 0.5rem 0;
            padding: 0.75rem 1rem;
            border: 1px solid #767676;
            border-radius: 0.5rem;
            color: inherit;
            text-decoration: none;
          }
          dt {
            color: #595959;
          }
          dd {
            margin: 0 0 0.75rem;
            overflow-wrap: anywhere;
          }
        </style>
      </head>
      <body>
        <main>
          <h1>${title}</h1>
          ${content}
        </main>
      </body>
    </html>`

/** Names and values that a page received. */
export const table = (values: Record<string, unknown>) =>
  html`<dl>
    ${Object.entries(values).map(
      ([name, value]) =>
        html`<dt>${name}</dt>
          <dd>${String(value)}</dd>`,
    )}
  </dl>`
