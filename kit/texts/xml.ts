import { checkNull } from './checkNull.ts'

const text = 3
const data = 4
const element = 1

/** The root of a document without its white space between elements, unless some of them are text for people; nothing when the text is no XML. */
export function readXml(source: string, { keepsBlanks = false } = {}): Element | undefined {
  if (!/^[\s\p{Cc}]*</u.test(source)) return undefined
  const root = parse(source) ?? parse(allowed(source).replace(namedControls, ''))
  if (root && !keepsBlanks) dropBlanks(root)
  return root
}

function parse(source: string): Element | undefined {
  const root = new DOMParser().parseFromString(source.trim(), 'text/xml').documentElement
  return root && root.nodeName !== 'parsererror' && !root.getElementsByTagName('parsererror').length ? root : undefined
}

/** Servers that write every element on a line of its own put character data on one, too: what stands around it is no part of the value. */
function dropBlanks(from: Element): void {
  if (!from.firstElementChild && from.firstChild === from.lastChild) return
  let child = from.firstChild
  while (child) {
    const next = child.nextSibling
    if (child.nodeType === element) dropBlanks(child as Element)
    else if (child.nodeType === text && !child.textContent?.trim()) child.remove()
    child = next
  }
}

/** A reply may be nothing but the element that is looked for: the root of a document counts, too. Of any other element only what is inside it does. */
const isItself = (from: Element, name: string): boolean => from.nodeName === name && from.ownerDocument.documentElement === from

/** The elements of that name, at any depth. */
export const elementsOf = (from: Element | undefined, name: string): Element[] => [
  ...(from && isItself(from, name) ? [from] : []),
  ...(from?.getElementsByTagName(name) ?? []),
]

/** The first of them. */
export const elementOf = (from: Element | undefined, name: string): Element | undefined =>
  from && isItself(from, name) ? from : from?.getElementsByTagName(name)[0]

/** All that hold nothing but a text, whatever they are called and whatever is around them. */
export const leavesOf = (root: Element | undefined): Element[] =>
  (root ? [root, ...elementsOf(root, '*')] : []).filter(({ firstElementChild }) => !firstElementChild)

/** The text of the first element of that name; empty when there is none. */
export function textOf(from: Element, name: string): string {
  const found = elementOf(from, name)
  const inside = found && [...found.childNodes].filter((child) => child.nodeType === text || child.nodeType === data)
  return inside?.map((child) => child.textContent ?? '').join('') ?? ''
}

/**
 * One text for each name, of what the server itself has to say: it may write "null" where there is none, and databases fill up codes with
 * blanks.
 */
export const textsOf = <Name extends string>(from: Element, names: readonly Name[]): Record<Name, string> =>
  Object.fromEntries(names.map((name) => [name, checkNull(textOf(from, name).trim())])) as Record<Name, string>

const isName = /^(?:[\p{L}_][\p{L}\p{N}_.-]*:)?[\p{L}_][\p{L}\p{N}_.-]*$/u
const escapes: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
  '\n': '&#10;',
  '\r': '&#13;',
  '\t': '&#9;',
}
/** XML has no place for most control characters; a pasted one would make the whole document unreadable. */
const allowed = (value: string): string => value.replace(/[^\t\n\r\u{20}-\u{D7FF}\u{E000}-\u{FFFD}\u{10000}-\u{10FFFF}]/gu, '')
/** They are no better when a server writes them by their numbers. */
const namedControls = /&#(?:x0*(?:[0-8bcef]|1[\da-f])|0*(?:[0-8]|1[124-9]|2\d|3[01]));/gi
const escaped = (value: string): string => allowed(value).replace(/[&<>"'\n\r\t]/g, (sign) => escapes[sign] ?? sign)

/** A value as plain content of an element, for readers that know no character-data sections. */
export const writeText = (value: string): string => allowed(value).replace(/[&<>\r]/g, (sign) => escapes[sign] ?? sign)

/** A character-data section; a "]]>" in the value is cut between two of them. */
export const writeData = (value: string): string => `<![CDATA[${allowed(value).replaceAll(']]>', ']]]]><![CDATA[>')}]]>`

/** How a start tag looks, for receivers that search the text itself. */
interface Tag {
  quote?: '"' | "'"
  end?: '>' | ' >'
}

/** An element around ready XML, or around one element a value. */
export function writeXml(
  name: string,
  inside: string | Record<string, string>,
  attributes: Record<string, string> = {},
  { quote = '"', end = '>' }: Tag = {},
): string {
  for (const one of [name, ...Object.keys(attributes)]) if (!isName.test(one)) throw new Error(`"${one}" is no name for XML.`)
  const start = Object.entries(attributes).map(([key, value]) => ` ${key}=${quote}${escaped(value)}${quote}`)
  const content = typeof inside === 'string' ? inside : Object.entries(inside).map(([key, value]) => writeXml(key, writeData(value)))
  return `<${name}${start.join('')}${end}${typeof content === 'string' ? content : content.join('')}</${name}>`
}
