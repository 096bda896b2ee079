import { html, type TemplateResult } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import { icon } from '../../../kit/icon.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'

export interface Panel {
  /** Tells the parts of this panel from those of all other panels on the page. */
  number: number
  inputId: string
  label: string
  labelStyle?: string
  input: Content
  mark?: Content
  error: string
}

/** What stands in the frame of a field: the input, its label and what is wrong with it. */
export const ZynCustomInput = ({ number, inputId, label, labelStyle = '', input, mark, error }: Panel): TemplateResult => html`${input}
  <label id="lblFormField_${number}" class="clientLabelflickerEditor fontstylewidget ${labelStyle}" for=${inputId}>${label}</label>${mark}
  ${error ? drawError(number, error) : null}`

const drawError = (number: number, error: string): TemplateResult => html`<p id="lblFormFieldFlwPnl_${number}" role="alert">
  <span id="isErrorField_${number}" class="isErrorFormField">${icon(circleAlert)}</span>
  <span id="tooltipFieldMessage_${number}" class="fieldErrTooltiptext">${error}</span>
</p>`
