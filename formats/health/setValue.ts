import { html, type TemplateResult } from 'lit'
import { onPage } from '../../kit/window.ts'
import { markupText } from '../markupText.ts'
import { healthRecord } from './healthRecord.ts'
import type { ManyInputs } from './ManyInputs.ts'
import { prescription } from './prescription.ts'

const formats: Readonly<Record<string, ManyInputs>> = { healthrecord: healthRecord, prescription, prescription_data: prescription }

/**
 * A drawing with the whole value in it, for not all of it is drawn, and `getValue` gets nothing but the markup. It is encoded, for
 * what looks like the end of a comment costs an attribute its place when markup is cleaned.
 */
export const withValue = (value: string, drawing: TemplateResult): TemplateResult =>
  html`<input type="hidden" class="wholeValue" value=${encodeURIComponent(value)}>${drawing}`

/** The markup of a value, for pages that place it themselves; empty when it can't be read. */
function setValue(value: string, transMode: string, format: string): string {
  const drawing = formats[format]?.draw(value, { isLocked: transMode === 'V', isOnPage: true })
  return drawing ? markupText(withValue(value, drawing)) : ''
}

/** The value after one of the inputs in its markup was changed. The page gets the new markup by `setHtml`. */
function getValue(markup: string, entered: string, elementId: string, format: string): string {
  const kept = new DOMParser().parseFromString(markup, 'text/html').querySelector('.wholeValue')?.getAttribute('value')
  const value = typeof kept === 'string' ? formats[format]?.change(decodeURIComponent(kept), elementId, entered) : undefined
  if (value === undefined) throw new Error(`There is no input "${elementId}" for "${format}".`)
  onPage<(markup: string) => void>('setHtml')?.(setValue(value, 'E', format))
  return value
}

const tell = (value: string, id: string): void => onPage<(value: string, id: string) => void>('myfunction')?.(value, id)

/** Scripts ask for them. */
export const healthFunctions = { setValue, getValue }

/** The markup calls them. `findChanged`: the one of several inputs with an id that has changed. */
export const healthCalls = (findChanged: (id: string) => Element | null) => ({
  changeBgColor(value: string, id: string): void {
    const touched = findChanged(id)
    for (const day of touched?.parentElement?.children ?? []) {
      day.setAttribute('buttonval', String(Number(day === touched)))
      day.setAttribute('aria-pressed', String(day === touched))
    }
    tell(value, id)
  },
  changeValue(_value: string, id: string): void {
    const box = findChanged(id)
    if (box instanceof HTMLInputElement) tell(String(Number(box.checked)), id)
  },
})
