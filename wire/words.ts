import { readObject } from '../kit/texts/readObject.ts'
import { readXml } from '../kit/texts/xml.ts'

/** What may stand before the first element. */
const prolog = /^(?:\s+|<\?.*?\?>|<!--.*?-->)*/s
const startOf = (text: string): string => text.replace(prolog, '').slice(0, 50)

/** Whether the text is a page, or the head or script of one. */
export const isPage = (text: string): boolean => /^<(?:!doctype\s+html|html|head|script)\b/i.test(startOf(text))

/** Whether it is a part of a page: guest networks and proxies send such scraps in place of any answer. */
export const isScrap = (text: string): boolean => /^<(?:h[1-6]|div|p|body)\b/i.test(startOf(text))

/** Some services write a word as JSON. */
const withoutQuotes = (text: string): string => text.replace(/^"([^"]*)"$/, '$1').trim()

/** A bare text may begin with a bracket, too: "[Sales]". */
export const isJson = (text: string): boolean => /^\s*(?:\{|\[\s*[[{"\]])/.test(text)

/** A server that brings so much hasn't said anything in its place, and to read it twice would take long. */
const longestWords = 20_000

const isRow = ({ nodeName }: Element): boolean => /^Detail-?\d/.test(nodeName)

/** What a reply says in so many words: a bare text, or the only one in a document. Empty where it holds anything else, such as a row. */
export function wordsIn(text: string): string {
  const said = withoutQuotes(text.trim())
  if (!said.startsWith('<')) return isJson(said) ? '' : said
  const root = said.length > longestWords ? undefined : readXml(said)
  if (!root || isRow(root)) return ''
  const [only, ...others] = root.children
  const words = others.length || only?.firstElementChild ? '' : (root.textContent?.trim() ?? '')
  return isJson(words) ? '' : words
}

/** The object in which a server may say how it went; nothing for other replies. */
export const shortObject = (text: string): Record<string, unknown> | undefined =>
  text.length <= longestWords && text.trimStart().startsWith('{') ? readObject(text) : undefined

/** Where the server itself speaks. Everywhere else somebody may have written the same words: into a record, a post, a comment. */
export function ownWords(text: string): string {
  if (isPage(text)) return text
  const { EXCEPTION, error, message } = shortObject(text) ?? {}
  // Servers put what they quote into character data.
  const words = text.includes('<![CDATA[') ? '' : wordsIn(text)
  return [words, EXCEPTION, error, message].filter((one) => typeof one === 'string').join('\n')
}
