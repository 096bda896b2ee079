import { html, type TemplateResult } from 'lit'
import type { Content } from '../../core/frame/WallToWallPanel.ts'

interface Panel {
  /** Tells the parts of this panel from those of all other panels on the page. */
  number: number
  inputId: string
  label: string
  labelStyle?: string
  input: Content
  mark?: Content
  /** Where nothing can be entered there is nothing wrong. */
  errorPlace?: HTMLElement
}

/** What stands in the frame of a field: the input, its label and what is wrong with it. */
export const ZynCustomInput = ({ number, inputId, label, labelStyle = '', input, mark, errorPlace }: Panel): TemplateResult => html`${input}
  <label id="lblFormField_${number}" class="clientLabelflickerEditor fontstylewidget ${labelStyle}" for=${inputId}>${label}</label>${mark}${errorPlace}`

const place = document.createElement('template')
place.innerHTML = '<p class="fieldError" role="alert"><span class="isErrorFormField"></span> <span class="fieldErrTooltiptext"></span></p>'

/** The place for what is wrong with a field. Scripts of the page write there, too: so it is no part of a drawing. */
export function createErrorPlace(number: number): HTMLElement {
  const element = place.content.firstElementChild!.cloneNode(true) as HTMLElement
  element.id = `lblFormFieldFlwPnl_${number}`
  element.firstElementChild!.id = `isErrorField_${number}`
  element.lastElementChild!.id = `tooltipFieldMessage_${number}`
  return element
}
