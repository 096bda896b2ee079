import { elementOf, readXml } from '../../kit/texts/xml.ts'

/** Where the value of a field leads. */
const addresses: Readonly<Record<string, string>> = { mobile_no: 'tel:', email_addr: 'mailto:' }
/** The editor's own words before the id that a field has in the page. */
const prefixLength = 20
const header = "<?xml version='1.0' encoding='UTF-8'?>"

/** An element in the place of another, which it stands for from now on. */
function replace(old: Element, name: 'div' | 'input'): HTMLElement {
  const element = document.createElement(name)
  element.className = old.className
  element.id = old.id
  element.setAttribute('fieldid', old.getAttribute('fieldid') ?? '')
  old.replaceWith(element)
  return element
}

function showContact(holder: Element, name: string, value: string): void {
  const input = holder.querySelector('input')
  const old = value ? (input ?? (holder.querySelector('a') && holder.firstElementChild)) : !input && holder.querySelector('div')
  if (!old) return
  const element = replace(old, value ? 'div' : 'input')
  if (value) element.append(Object.assign(document.createElement('a'), { href: `${addresses[name]}${value}`, textContent: value }))
  else element.setAttribute('required', '')
}

/** In a form of the server's pages, a mobile number and a mail address that are there can be tapped, and entered where they are missing. */
export function addAnchorTag(currentFormData?: string): void {
  const data = currentFormData ?? ''
  const row = elementOf(readXml(data.startsWith(header) ? data : `<Root>${data}</Root>`), 'Detail1')
  for (const field of row?.children ?? []) {
    const name = (field.getAttribute('id') ?? '').slice(prefixLength)
    const holder = Object.hasOwn(addresses, name) && document.getElementById(name)
    if (holder) showContact(holder, name, field.textContent?.trim() ?? '')
  }
}
