import { onPage } from '../../../../kit/window.ts'
import { menuImagePath } from '../../../../wire/menus/menuImage.ts'
import { session } from '../../../core/session.ts'
import { type OpenSurvey, openSurvey } from './OpenSurvey.ts'

/** "anna-maria" is AM, "john" J. */
export function getInitialLetters(text: string): string {
  const parts = text
    .trim()
    .toUpperCase()
    .split(/[\s\-_:]+/)
  return parts
    .slice(0, 2)
    .map((part) => [...part][0] ?? '')
    .join('')
}

export function getInitialLettersDiv(text: string): HTMLElement {
  return Object.assign(document.createElement('div'), { className: 'initials', textContent: getInitialLetters(text) })
}

/** Initials in the place of a picture. */
export function setInitialLettersDiv(text: string, parent: Node, node: Element): void {
  parent.replaceChild(Object.assign(getInitialLettersDiv(text), { id: node.id }), node)
}

type GetImage = (address: string, id: string, kind: string, isHosted: boolean) => HTMLImageElement | undefined

/** The picture of what was chosen, as the phone has it or the server; its initials until it has come, and where there is none. */
export function setCachedImage(id: string, label: string, imageId: string, address: string): void {
  const survey = openSurvey()
  const before = survey?.find<HTMLElement>(imageId)
  if (!survey || !before?.parentNode) return
  const { cssText } = before.style
  setInitialLettersDiv(label, before.parentNode, before)
  const initials = survey.find(imageId)
  const image = onPage<GetImage>('zynplugin.misc.getCachedImage')?.(address, id, 'MenuImage', false)
  if (!image) return
  Object.assign(image, { id: imageId, alt: '' })
  image.style.cssText = `${cssText}; border-radius: 50%; display: block;`
  image.addEventListener('load', () => initials?.replaceWith(image), { once: true })
}

function showPictureOf(id: string, label: string, fieldId: string): void {
  const address = menuImagePath({ name: label, object: 'emp_survey', objectName: 'emp_survey', alternative: label })
  setCachedImage(id, label, `${fieldId}_img`, session.server.hostUrl.replace(/\/+$/, '') + address)
}

/** A value was chosen or typed: its code goes to the column's own field, its picture beside that. */
export function setValues(field: HTMLInputElement, id: string, column: string, label: string): void {
  const [code, name] = [id.trim(), label.trim()]
  const target = (field.id || field.name).replace(/[^.]*$/, column)
  const place = openSurvey()?.find(target)
  if (place) place.value = code
  showPictureOf(code, name, target)
}

/** Shows the pictures of values that were chosen before the page was opened. */
export function showPictures(survey: OpenSurvey): void {
  for (const { id } of survey.element.querySelectorAll('img[id$="_img"]:not([src])')) {
    const field = id.slice(0, -'_img'.length)
    const value = survey.find(field)?.value.trim()
    if (value) showPictureOf(value, value, field)
  }
}
