import { checkNull } from '../../kit/texts/checkNull.ts'
import { page } from '../window.ts'

type FileType = 'js' | 'css'
const selectors = { js: 'script[src]', css: 'link[rel~="stylesheet"][href]' }
const addressOf = (element: Element): string => element.getAttribute(element.localName === 'script' ? 'src' : 'href') ?? ''

const included = (file: string, type: FileType): Element[] =>
  [...document.querySelectorAll(selectors[type])].filter((element) => addressOf(element).includes(file))

/** Adds a file once, whatever folder it was named with before. */
function include(address: string | null, type: FileType, make: (address: string) => HTMLElement): void {
  const given = checkNull(address).trim()
  if (!given || isFileIncluded(given.slice(given.lastIndexOf('/') + 1), type)) return
  console.log(`=====Included File is [${given}]`)
  document.head.append(make(given))
}

export const isFileIncluded = (file: string, type: FileType): boolean => included(file, type).length > 0

export const includeCSSfile = (address: string | null): void =>
  include(address, 'css', (href) => Object.assign(document.createElement('link'), { rel: 'stylesheet', href }))

export const includeScriptFile = (address: string | null): void =>
  include(address, 'js', (src) => Object.assign(document.createElement('script'), { src }))

export function removeJSCSSFile(file: string, type: FileType): void {
  console.log(`In removeJSCSSFile filename[${file}]`)
  for (const element of included(file, type)) {
    element.remove()
    console.log(` Removed file name [${addressOf(element)}]`)
  }
}

/** The look of the page until the client draws: on a phone that takes as long as its plugins need. */
export function injectCSSFile(): void {
  page.injectedFileName = /^(iPad|iPhone)$/.test(navigator.platform) ? 'iOS.css' : 'Android.css'
  includeCSSfile(`css/${page.injectedFileName}`)
}

export function removeCSSFile(): void {
  if (page.injectedFileName) removeJSCSSFile(page.injectedFileName, 'css')
}
