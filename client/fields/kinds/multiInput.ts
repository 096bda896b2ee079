import { html, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import { InputListWidget, type Suggestions } from '../../../kit/inputs/InputListWidget.ts'
import { hasWords, readWords } from '../../../kit/texts/plainText.ts'
import { readSeveral } from '../../../rules/conditions.ts'
import type { Options } from '../../../wire/details/formMetadata.ts'
import type { LookupRow } from '../../../wire/lookups/lookup.ts'
import { drawLookupRow } from '../../objects/lookup/drawLookupRow.ts'
import { holdsSeveral } from '../../objects/lookup/lookupColumns.ts'
import { PophelpSuggestOracle } from '../../objects/lookup/PophelpSuggestOracle.ts'
import type { Descriptor } from '../Descriptor.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import type { FieldKind } from '../FieldKind.ts'
import { lookupOf } from '../lookup/lookupOf.ts'
import { openLookup } from '../lookup/openLookup.ts'
import { takeChoice } from '../lookup/takeChoice.ts'
import { takeSeveral } from '../lookup/takeTyped.ts'
import { text } from '../texts.ts'
import { dateManner, shortDate } from '../values/dateText.ts'
import { findOption, readOption } from '../values/findOption.ts'
import { inCase } from '../values/inCase.ts'
import { isNumber } from '../values/numberText.ts'
import { listButton } from './listButton.ts'

/** Records join the values by ","; scripts of the page hand them over with "~~". */
const readValues = (value: string): string[] =>
  value
    .split(/,|~~/)
    .map((one) => one.trim())
    .filter(Boolean)

/** A list with one more value, unless it has that already. Of values that can be chosen, "M" and "m" may be two. */
function addValue(list: string, value: string, isOffered = false): string {
  const [values, added] = [readValues(list), value.replaceAll(',', '').trim()]
  const isThere = values.some((one) => one === added || (!isOffered && one.toLowerCase() === added.toLowerCase()))
  return added && !isThere ? [...values, added].join(',') : list
}

const wordsOf = ({ options = [], textCase }: Descriptor, value: string): string =>
  findOption(options, value)?.[0] ?? inCase(value, textCase)

/** Several values in one field. */
export const multiInput: FieldKind = {
  name: 'multiInput',
  labelStyle: 'multiInputLabel',
  grows: true,
  fits: (field) => holdsSeveral(field, field.lookup),
  draw: (field, state, entry) => drawValues(field, state.value, entry, entry.isLocked(state)),
  words: (value, field) =>
    readValues(value)
      .map((one) => wordsOf(field, one))
      .join(', '),
  valuesIn: readValues,
  mark: (field, state, entry) =>
    field.lookup && entry.context.record && !entry.isLocked(state) ? listButton((event) => openList(event, entry)) : null,
}

/** The typed letters become the list's search: left in the field, they would become a value. */
function openList({ currentTarget }: Event, entry: FieldEntry): void {
  const box = (currentTarget as Element).closest('.field')!.querySelector<HTMLInputElement>('.multiInputTextBox')!
  const typed = box.value
  box.value = ''
  void openLookup(entry, typed)
}

export function drawValues(field: Descriptor, value: string, entry: FieldEntry, isLocked: boolean): TemplateResult {
  const { options = [], id, textCase } = field
  const choose = (list: string): void => {
    const before = entry.value
    if (list === before) return
    entry.type(list)
    takeSeveral(entry, before)
  }
  const addOffered = (one: string): void => choose(addValue(entry.value, one, true))
  const kind = isNumber(field) ? 'number' : dateManner({ ...field, format: '' }) ? 'date' : 'text'
  const add = (typed: string): void => {
    const [, kept] = readOption(options, typed) ?? []
    if (kept !== undefined) addOffered(kept)
    else if (kind === 'text') choose(addValue(entry.value, inCase(typed, textCase)))
    else choose(readSeveral(kind, typed, shortDate().pattern).reduce((list, one) => addValue(list, one), entry.value))
  }
  const list = InputListWidget({
    id,
    isLocked,
    add,
    words: text,
    until: entry.context.until,
    hasCommas: kind === 'number',
    tokens: readValues(value).map((one) => wordsOf(field, one)),
    remove: (position) =>
      choose(
        readValues(entry.value)
          .filter((_, place) => place !== position)
          .join(','),
      ),
    suggestions: field.options ? suggestOptions(options, addOffered) : suggestRows(entry),
  })
  // Scripts of the page read the value there.
  return html`<div class="multiInput multiInputPnlLbl" fieldid=${id}>${list}<div id="${id}.hidden" type="hidden" value=${live(value)} hidden></div></div>`
}

const suggestOptions = (options: Options, add: (value: string) => void): Suggestions<Options[number]> => ({
  find: async (typed) => options.filter(([shown]) => hasWords(shown, readWords(typed))),
  draw: ([shown]) => document.createTextNode(shown),
  choose: ([, kept]) => add(kept),
})

/** From the field's lookup, where it has one. */
function suggestRows(entry: FieldEntry): Suggestions<LookupRow> | undefined {
  const { field, context } = entry
  if (!field.lookup || !context.record) return undefined
  const oracle = new PophelpSuggestOracle()
  return {
    async find(typed) {
      const lookup = lookupOf(field, context)
      const found = lookup && (await oracle.getSuggestions(lookup, typed))
      return found?.kind === 'failed' ? [] : found?.rows
    },
    draw: (row, typed) => drawLookupRow(lookupOf(field, context)!, row, readWords(typed)),
    choose: (row) => takeChoice(entry, [row]),
  }
}
