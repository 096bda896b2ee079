/*
 * Draws the answers to a question as editable rows, all of which live in one text, the field's
 * value. Nothing is kept between drawings: each one parses the value into options, and each
 * handler builds a whole new text from those options and hands it to `type` or `choose`. The
 * caller has to draw again with that text before the next event, or a later edit starts from the
 * old options and loses the earlier one. A locked field shows the same rows, but without buttons
 * and with its inputs closed.
 */
import { html, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import plus from 'lucide-static/icons/plus.svg?raw'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { type AnswerOption, readAnswerOptions, writeAnswerOptions } from '../../../wire/lookups/answerOptions.ts'
import type { Descriptor } from '../Descriptor.ts'
import { text } from '../texts.ts'
import { takesManyAnswers, tidyAnswers } from '../values/answersText.ts'

interface Manner {
  isLocked: boolean
  /** After each key. */
  type(value: string): void
  /** After a press, which ends an entry. */
  choose(value: string): void
}

/**
 * One object can stand in several rows at once, so a row is changed by copying it, never in place.
 */
const noAnswer: AnswerOption = { answer: '', isCorrect: false }
/** How many empty rows a question shows that has lost its answers. */
const emptyRows = 4

/** A new question begins with one row. */
function rowsOf(value: string): AnswerOption[] {
  const options = readAnswerOptions(value)
  // An empty value gives 1 row; a text in which no answers are found gives 4.
  return options.length ? options : Array.from({ length: value ? emptyRows : 1 }, () => noAnswer)
}

/** The answers to a question: each with its text, and a mark on what is correct. */
export function addOptionRows(field: Descriptor, value: string, { isLocked, type, choose }: Manner): TemplateResult {
  // A locked field gets no empty rows, since nobody could fill them.
  const options = isLocked ? readAnswerOptions(value) : rowsOf(value)
  const isMany = takesManyAnswers(field)
  const withRow = (index: number, change: Partial<AnswerOption>): string =>
    writeAnswerOptions(options.map((option, at) => (at === index ? { ...option, ...change } : option)))
  // Where one answer is allowed, the mark moves: marking row 2 of three writes false, false, true
  // for rows 0 to 2. `isCorrect` isn't read then, because a radio button reports a change only
  // when it is turned on.
  const mark = (index: number, isCorrect: boolean): string =>
    isMany ? withRow(index, { isCorrect }) : writeAnswerOptions(options.map((option, at) => ({ ...option, isCorrect: at === index })))
  const add = ({ currentTarget }: Event): void => {
    const panel = (currentTarget as Element).closest('.answers')
    type(writeAnswerOptions([...options, noAnswer]))
    // Looked up after `type`, because the new row is in the page only once the longer value has
    // been drawn.
    const rows = [...(panel?.querySelectorAll<HTMLElement>('.answer') ?? [])]
    rows.at(-1)?.focus()
  }
  const remove = (index: number, { currentTarget }: Event): void => {
    const panel = (currentTarget as Element).closest('.answers')
    choose(writeAnswerOptions(options.filter((_, at) => at !== index)))
    // The pressed button may be gone with its row, so the focus goes to a button that stays.
    panel?.querySelector<HTMLElement>('.add')?.focus()
  }

  // Rows are known by their index alone: when row 0 is taken out, row 1 is drawn into its
  // elements. `live` compares with what the input holds now, not with what was drawn last, so text
  // typed there before can't stay behind.
  const drawRow = ({ answer, isCorrect }: AnswerOption, index: number): TemplateResult => html`<div class="optionPanel">
    <label><input type=${isMany ? 'checkbox' : 'radio'} name="${field.id}.option" aria-label="${text.isCorrect}: ${answer || index + 1}"
      ?disabled=${isLocked} .checked=${live(isCorrect)} @change=${({ target }: Event) => type(mark(index, (target as HTMLInputElement).checked))}></label>
    <input id="${field.id}.answer${index}" class="answer" maxlength="100" autocomplete="off" enterkeyhint="next" ?readonly=${isLocked}
      aria-label="${text.answer} ${index + 1}" placeholder="${text.answer} ${index + 1}" .value=${live(answer)}
      @input=${({ target }: Event) => type(withRow(index, { answer: (target as HTMLInputElement).value }))}>
    ${
      isLocked
        ? null
        : html`<button type="button" class="button optionDeleteIcon" aria-label="${text.takeOut} ${answer || index + 1}"
          @click=${(event: Event) => remove(index, event)}>${icon(x)}</button>`
    }
  </div>`

  return html`<div fieldid=${field.id} class="answers" role="group" tabindex="-1" aria-label=${field.label}>
    ${options.map(drawRow)}
    ${
      isLocked
        ? null
        : html`<div class="optionFooter">
          <button type="button" class="button add" @click=${add}>${icon(plus)}${text.Add}</button>
          ${field.length ? html`<small>${tidyAnswers(value).length}/${field.length}</small>` : null}
        </div>`
    }
    <input type="hidden" id=${field.id} .value=${value}>
  </div>`
}
