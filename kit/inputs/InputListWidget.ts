import { html, nothing, type TemplateResult } from 'lit'
import { restButtons } from '../restButtons.ts'
import { drawChip } from './drawChip.ts'
import { SuggestionList } from './SuggestionList.ts'

/** What is offered for the text that somebody types. */
export interface Suggestions<Row = unknown> {
  /** Nothing when another text is wanted meanwhile. */
  find(typed: string): Promise<readonly Row[] | undefined>
  draw(row: Row, typed: string): Node
  choose(row: Row): void
}

interface TokenList {
  /** Of the input in which values are added. */
  id: string
  /** The values, in the words that the user reads. */
  tokens: readonly string[]
  isLocked: boolean
  /** A value may have a "," of its own: only Enter ends it, or leaving the field, and it is added as it was typed. */
  hasCommas?: boolean
  add(typed: string): void
  /** Two values may be equal: the one at that place is meant. */
  remove(position: number): void
  suggestions?: Suggestions
  words: { takeOut: string; addValue: string; suggestions: string }
  until: AbortSignal
}

/** Several values, each of which can be taken out again. A "," or Enter ends one, and so does leaving the field. */
export function InputListWidget(list: TokenList): TemplateResult {
  const { id, tokens, isLocked, hasCommas = false, add, remove, suggestions, words: text, until } = list
  const take = (box: HTMLInputElement): void => {
    const typed = (hasCommas ? [box.value] : box.value.split(',')).filter((one) => one.trim())
    box.value = ''
    for (const one of typed) add(one)
  }
  const onKey = (event: KeyboardEvent): void => {
    const box = event.target as HTMLInputElement
    // Who holds the key down to empty the text does not mean the values before it.
    if (event.key === 'Backspace' && !event.repeat && !box.value && tokens.length) remove(tokens.length - 1)
    // Enter takes the suggestion that the arrows have led to.
    if (event.key !== 'Enter' || !box.value.trim() || box.hasAttribute('aria-activedescendant')) return
    event.preventDefault()
    take(box)
  }
  const onInput = ({ target }: Event): void => {
    if (!hasCommas && (target as HTMLInputElement).value.includes(',')) take(target as HTMLInputElement)
  }
  const onLeave = ({ target }: Event): void => {
    // Who looks something up in another window comes back to his half word.
    if (target !== document.activeElement) take(target as HTMLInputElement)
  }
  const onRemove = (event: Event, position: number): void => {
    const list = (event.currentTarget as Element).closest('.token-input-list')!
    restButtons(list)
    remove(position)
    // The keyboard of a phone would cover what the user has just looked at.
    if (matchMedia('(pointer: fine)').matches) list.querySelector('input')?.focus()
  }
  const drawToken = (words: string, position: number): TemplateResult =>
    drawChip({
      words,
      place: { title: id, part: 'multiInput', position },
      takeOut: isLocked ? undefined : text.takeOut,
      remove: (event) => onRemove(event, position),
    })
  return html`<div class="token-input-list" role="list">${tokens.map(drawToken)}
    ${
      isLocked
        ? null
        : html`<span class="token-input-input-token" role="listitem"><input id=${id} autocomplete="off" enterkeyhint="done"
            role=${suggestions ? 'combobox' : nothing} aria-expanded=${suggestions ? 'false' : nothing}
            aria-autocomplete=${suggestions ? 'list' : nothing}
            class="multiInputTextBox clientTextFieldEditor fontstylewidget clientPopTextField"
            placeholder=${text.addValue} @input=${onInput} @keydown=${onKey} @blur=${onLeave}
            @focus=${({ target }: Event) => suggestions && suggest(target as HTMLInputElement, suggestions, text.suggestions, until)}></span>`
    }
  </div>`
}

const known = new WeakSet<HTMLInputElement>()

function suggest(box: HTMLInputElement, { find, draw, choose }: Suggestions, label: string, until: AbortSignal): void {
  if (known.has(box)) return
  known.add(box)
  const list = new SuggestionList(box, {
    label,
    draw: (row) => draw(row, box.value),
    choose(row) {
      box.value = ''
      choose(row)
      box.focus()
    },
    until,
  })
  const look = async (isWanted = box.value.trim() !== ''): Promise<void> => {
    const typed = box.value.trim()
    const rows = isWanted ? await find(typed) : []
    if (!rows || box.value.trim() !== typed || box !== document.activeElement) return
    if (rows.length) list.show(rows)
    else list.close()
  }
  // Down opens the list without a letter, too.
  const onKey = (event: KeyboardEvent): void => {
    if (event.key !== 'ArrowDown' || list.isOpen) return
    event.preventDefault()
    void look(true)
  }
  box.addEventListener('input', () => void look(), { signal: until })
  box.addEventListener('keydown', onKey, { signal: until })
  box.addEventListener('blur', () => list.close(), { signal: until })
}
