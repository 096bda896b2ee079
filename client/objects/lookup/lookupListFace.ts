import { checkMark } from '../../../kit/inputs/checkMark.ts'
import { drawLookupRow } from './drawLookupRow.ts'
import type { PophelpInfoRequest } from './lookupRows.ts'
import type { LookupFace } from './MZynPopHelp.ts'

/** The whole row is the target. */
export function lookupListFace(lookup: PophelpInfoRequest): LookupFace {
  const element = Object.assign(document.createElement('div'), { className: 'rows' })
  const body = Object.assign(document.createElement('div'), { className: 'list', role: 'listbox' })
  element.append(body)
  return {
    element,
    body,
    drawRow(row, words) {
      const place = Object.assign(document.createElement('div'), { className: 'row', role: 'option' })
      place.append(drawLookupRow(lookup, row, words), checkMark())
      return place
    },
    chooses: ({ type }) => type === 'click',
  }
}
