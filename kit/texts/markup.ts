import DOMPurify from 'dompurify'
import { isOffered } from '../window.ts'

const addresses = new Set(['href', 'src', 'srcdoc', 'action', 'formaction', 'xlink:href', 'data', 'background', 'poster'])
/** Calls, one after another, with texts, numbers, `event`, `this`, what the user has done to it, and what follows it, as their only arguments. */
const oneCall =
  /\s*(?:return\s+)?([\w$.]+)\(\s*(?:(?:'[^'\\]*'|"[^"\\]*"|-?[\d.]+|this(?:\.(?:value|id|title|nextElementSibling))?|event|true|false)\s*(?:,\s*(?=[^)])|(?=\))))*\)\s*(?:;|$)/gy
/** What may be left of a script without its calls: whether the browser goes on with what it does by itself. */
const noCall = /^[\s;]*(?:return\s+(?:true|false)[\s;]*)?$/
const calls = (script: string): boolean =>
  noCall.test(script.replace(oneCall, (call: string, name: string) => (isOffered(name) ? '' : call)))

const scriptStart = /^\s*javascript:/i
const decode = (bytes: string): string =>
  new TextDecoder().decode(Uint8Array.from(bytes.slice(1).split('%'), (byte) => Number.parseInt(byte, 16)))
/** An address as the browser runs it: without line ends, and with every "%27" decoded once. "50% off" stays as it is. */
const scriptOf = (address: string): string =>
  address
    .replace(/[\t\n\r]/g, '')
    .replace(scriptStart, '')
    .replace(/(?:%[\da-f]{2})+/gi, decode)

const emptyDocument = document.implementation.createHTMLDocument()
/**
 * A picture or form with a name takes the place of that member of the document, and a picture with a name also by its id: the next
 * `document.querySelector` would find the picture.
 */
function hidesMember(element: Node, name: string): boolean {
  if (!(element instanceof HTMLImageElement || element instanceof HTMLFormElement)) return false
  // Fields of a form hide its own members in the same way.
  const id = Element.prototype.getAttribute.call(element, 'id') ?? ''
  return name in emptyDocument || id in emptyDocument
}

DOMPurify.addHook('uponSanitizeAttribute', (element, attribute) => {
  const { attrName: name, attrValue: value } = attribute
  if (name === 'name' && hidesMember(element, value)) attribute.keepAttr = false
  else if (name.startsWith('on')) attribute.forceKeepAttr = calls(value.replace(scriptStart, ''))
  else if (!addresses.has(name)) {
    attribute.forceKeepAttr = true
    // DOMPurify would drop "10 --> 12", which ends a comment where markup is read anew. Here it is what somebody has answered.
    if (name !== 'attributename') attribute.attrValue = ''
  } else if (scriptStart.test(value)) attribute.forceKeepAttr = calls(scriptOf(value))
})

/** Markup from the server: its elements, ids and attributes stay, and calls of the functions that the client offers; every other script goes. */
export const cleanMarkup = (text: string): DocumentFragment =>
  DOMPurify.sanitize(text, { RETURN_DOM_FRAGMENT: true, SANITIZE_DOM: false }) as DocumentFragment
