import { html, render } from 'lit'
import { isOnline } from '../../../../bridges/phone/network.ts'
import { SuggestionList } from '../../../../kit/inputs/SuggestionList.ts'
import { logged } from '../../../../kit/log.ts'
import { keyValueStore } from '../../../../kit/stores/keyValueStore.ts'
import { hasWords, plainText, readWords } from '../../../../kit/texts/plainText.ts'
import { popupData, readKeptRows, type SuggestionRow } from '../../../../wire/surveys/popupData.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { ask } from '../../../core/requests/ask.ts'
import { pageValue } from '../../window.ts'
import { enter, type OpenSurvey, openSurvey, type Rows } from './OpenSurvey.ts'
import { getInitialLetters, setValues } from './pictures.ts'

/** The page's server, where it is another one than the client's. */
let host = ''
export function getHostUrl(url: string): void {
  host = url
}

export const getCacheValue = (key: string): string | null => keyValueStore.get(key)

/**
 * The values of a column: as scripts of the server have left them on the phone, else from the server. Without a network those from before
 * serve; where there are none, the user types on.
 */
async function loadRows(column: string): Promise<Rows> {
  const kept = logged('SurveyScript', 'getPopupData', () => readKeptRows(getCacheValue('OBJECT_offline_pophelp_data_survey'), column))
  if (kept) return kept
  const object = pageValue('global_obj_name')
  const manner = { server: host || undefined, busy: false, keep: `${object}_${column}_SURVEY_POPHELP`, fresh: true } as const
  const answer = await ask(popupData, { column, object }, manner)
  if (answer.kind === 'reply') return answer.reply
  if (answer.kind !== 'signed out' && isOnline()) await ZynAlert.showAlert('Records Not Found!')
  return undefined
}

/** The user types into a field whose values are known: from so many letters on some of them are suggested. */
export function getAutocompleteData(field: HTMLInputElement, column: string, minLength: number): void {
  const least = Number.parseInt(field.getAttribute('MINLENGTHAUTO') ?? '', 10) || Number(minLength) || 1
  if (field.getAttribute('HELPOPTION') === '1') return
  if (field.value.trim().length >= least) void getPopupData(field, least, column)
  else suggesting.get(field)?.close()
}

/** The values are asked for once. After a failure the next try begins with a new text: with each letter the user would read of it again. */
export async function getPopupData(field: HTMLInputElement, minLength: number, column: string): Promise<Rows> {
  const survey = openSurvey()
  if (!survey) return undefined
  const { suggested } = survey
  if (field.value.trim().length === minLength && suggested.get(column)?.hasFailed) suggested.delete(column)
  const asked = suggested.get(column) ?? { rows: loadRows(column) }
  suggested.set(column, asked)
  const rows = await asked.rows
  asked.hasFailed = !rows
  if (rows && !survey.left.aborted) showAutoSerach(field, column)
  return rows
}

const suggesting = new WeakMap<HTMLInputElement, Suggestions>()

/** Shows what fits the text of a field. */
export function showAutoSerach(field: HTMLInputElement, column: string): void {
  const survey = openSurvey()
  if (!survey) return
  const suggestions = suggesting.get(field) ?? new Suggestions(field, column, survey)
  suggesting.set(field, suggestions)
  void suggestions.follow()
}

const textIn = (row: SuggestionRow, column: string): string => String(row[column] ?? '').trim()
/** What isn't shown: by them a row is found, named and taken. */
const hidden = new Set(['value', 'label', 'id'])

class Suggestions {
  readonly #list: SuggestionList<SuggestionRow>
  /** The text that was looked for last. Arrows and Enter are keys, too, and change nothing in it. */
  #text = ''

  constructor(
    private readonly field: HTMLInputElement,
    private readonly column: string,
    private readonly survey: OpenSurvey,
  ) {
    this.#list = new SuggestionList(field, {
      label: field.labels?.[0]?.textContent ?? column,
      draw: (row) => this.#draw(row),
      choose: (row) => this.#choose(row),
      until: survey.left,
    })
    field.addEventListener('blur', () => this.#list.close())
    field.addEventListener('change', () => void this.#take())
  }

  close(): void {
    this.#text = ''
    this.#list.close()
  }

  async follow(): Promise<void> {
    const text = plainText(this.field.value.trim())
    if (text === this.#text) return
    this.#text = text
    const rows = (await this.survey.suggested.get(this.column)?.rows) ?? []
    const words = readWords(text)
    const found = rows.filter((row) => hasWords(textIn(row, 'label') || textIn(row, 'value'), words))
    if (found.length && document.activeElement === this.field) this.#list.show(found)
    else this.#list.close()
  }

  #choose(row: SuggestionRow): void {
    const id = textIn(row, 'id')
    this.#text = plainText(id)
    enter(this.field, id)
  }

  /** What was typed over a choice takes its place: else the code and the picture of the first one would stay beside it. */
  async #take(): Promise<void> {
    const id = this.field.value.trim()
    const rows = (await this.survey.suggested.get(this.column)?.rows) ?? []
    const row = rows.find((one) => textIn(one, 'id') === id)
    setValues(this.field, id, this.column, row ? textIn(row, 'value') : id)
  }

  #draw(row: SuggestionRow): Node {
    const [name = textIn(row, 'value'), ...others] = Object.keys(row).flatMap((column) => (hidden.has(column) ? [] : textIn(row, column)))
    const drawn = document.createDocumentFragment()
    render(
      html`<span class="mark" aria-hidden="true">${getInitialLetters(textIn(row, 'value'))}</span>
        <span><strong>${name}</strong><small>${others.filter(Boolean).join(' · ')}</small></span>`,
      drawn,
    )
    return drawn
  }
}
