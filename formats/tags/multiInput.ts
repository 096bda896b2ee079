/*
 * Draws comma-separated values as chips for a page, and takes one out when its button calls back.
 * The hidden element, drawn unless the field is locked, keeps the value for that call.
 */
import { html } from 'lit'
import { text } from '../../client/fields/texts.ts'
import { inCase } from '../../client/fields/values/inCase.ts'
import { drawChip } from '../../kit/inputs/drawChip.ts'
import { markupText } from '../markupText.ts'
import { ChipsOnPage } from './ChipsOnPage.ts'

/**
 * Empty parts are dropped, so "a,,b" has the positions 0 and 1, both when drawing and when
 * removing.
 */
const readValues = (value: string): string[] => value.split(',').filter(Boolean)

/** The markup of several values, for pages that place it themselves. They are only shown in the field's case: the value keeps its own letters. */
function multiInput(fldValue: string, transMode: string, title: string, txtCase?: string): string {
  const isLocked = transMode === 'V'
  const chips = readValues(fldValue).map((value, position) =>
    drawChip({
      words: inCase(value, txtCase),
      place: { title, part: 'multiInput', position },
      ...(!isLocked && { takeOut: text.takeOut, call: 'removeMultiInput(event)' }),
    }),
  )
  return markupText(html`${chips}${isLocked ? null : html`<div id="${title}.hidden" type="hidden" value=${fldValue} hidden></div>`}`)
}

function removeMultiInput({ target }: Event): void {
  const field = new ChipsOnPage(target as Element)
  // Goes by position, not by text: taking the last chip from "a,b,a" leaves "a,b".
  const value = readValues(field.value)
    .filter((_, at) => at !== field.position)
    .join(',')
  field.removeChip()
  field.tell(value)
}

export const multiInputFunctions = { multiInput }
export const multiInputCalls = { removeMultiInput }
