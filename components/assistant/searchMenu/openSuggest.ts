import { html, type TemplateResult } from 'lit'
import search from 'lucide-static/icons/search.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { SuggestionList } from '../../../kit/inputs/SuggestionList.ts'
import { queryText } from '../../../kit/requests/queryText.ts'
import type { PophelpDescriptor } from '../../../wire/lookups/PophelpDescriptor.ts'
import type { SearchArgument } from '../../../wire/search/objectSearch.ts'
import { filterData, getChipListData, type Suggestion } from '../../host/controls/suggestions/suggestions.ts'
import { openPophelp } from '../../host/lookups/openPophelp.ts'
import type { Wanted } from '../../host/lookups/readLookupItem.ts'
import { drawBox } from './drawValue.ts'

interface Lookup {
  id: string
  object: string
  argument: SearchArgument
  descriptor: PophelpDescriptor
  value: string
  take(value: string): void
  until: AbortSignal
}

/** Where the server has the values of an argument, for what is typed there. */
function addressOf({ object, argument, descriptor, value }: Lookup): string {
  const name = argument.name.toUpperCase()
  const record = { EDITOR_ID: '', FORM_NO: '', PARAMXML: '', PKVLAUE: '', EDIT_FLAG: '' }
  const asked = { OBJ_NAME: object, ACTION: 'AUTO_SEARCH_POPHELP', FIELD_NAME: name, SQL_INPUT: descriptor.SQL_INPUT }
  return `/vetra/RIAWizardHandlerServlet?${queryText({ ...asked, ...record, [name]: value })}`
}

/** An argument takes the column of its name, else the one that its lookup tells. */
const wantedBy = ({ argument, descriptor }: Lookup): Wanted => ({
  column: argument.name,
  place: Number(descriptor.DEFAULT_COL),
  isNamed: true,
})

/** An argument whose values lie in a list: they are suggested while its user types, and he can open the whole list. */
export function drawLookup(lookup: Lookup): TemplateResult {
  const { id, argument, value, take, until } = lookup
  const openSuggest = (): void => {
    openPophelp({
      dataSource: addressOf(lookup),
      filterName: argument.title,
      filterValue: value ? [value] : [],
      wanted: wantedBy(lookup),
      // Whoever has only looked keeps what he has typed.
      choose: ([chosen]) => chosen && take(chosen),
      until,
    })
  }
  const button = html`<button type="button" class="button" aria-label="Choose ${argument.title}" @click=${openSuggest}>${icon(search)}</button>`
  const begin = (box: HTMLInputElement): void => suggest(box, lookup)
  return drawBox({ id, label: argument.title, value, isRequired: argument.mandatory, more: button, take, begin })
}

const known = new WeakSet<HTMLInputElement>()

/** The list is fetched when its user comes to the box, and again after a failure. */
function suggest(box: HTMLInputElement, lookup: Lookup): void {
  if (known.has(box)) return
  known.add(box)
  const { argument, descriptor, take, until } = lookup
  const least = Number(descriptor.AUTO_MIN_LENGTH) || 1
  let entries: readonly Suggestion[] = []
  const list = new SuggestionList<Suggestion>(box, {
    label: argument.title,
    until,
    draw({ value, displaySuggestText: words }) {
      const row = document.createElement('span')
      row.append(Object.assign(document.createElement('strong'), { textContent: words }))
      if (value !== words) row.append(Object.assign(document.createElement('small'), { textContent: value }))
      return row
    },
    choose: ({ value }) => take(value),
  })
  const offer = (): void => {
    const typed = box.value.trim()
    const fitting = typed.length >= least && box === document.activeElement ? filterData(entries, typed) : []
    if (fitting.length) list.show(fitting)
    else list.close()
  }
  const load = async (): Promise<void> => {
    if (entries.length) return
    const answer = await getChipListData(addressOf({ ...lookup, value: '' }), false, undefined, wantedBy(lookup))
    if (answer.kind === 'reply') entries = answer.reply
    offer()
  }
  box.addEventListener('focus', () => void load(), { signal: until })
  box.addEventListener('input', offer, { signal: until })
  box.addEventListener('blur', () => list.close(), { signal: until })
  void load()
}
