import { html, nothing, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import { styleMap } from 'lit/directives/style-map.js'
import { text as fields } from '../../client/fields/texts.ts'
import { drawChip } from '../../kit/inputs/drawChip.ts'
import { text } from '../texts.ts'
import type { TagKind } from './tagKinds.ts'
import { isTag, readTags, type Tag, type TagEntry } from './tagValue.ts'

interface Manner {
  /** The whole name of the field; the ids of all parts begin with it. */
  title: string
  kinds: readonly TagKind[]
  isLocked: boolean
  /** A page places the drawing itself, with these kinds: its changes call functions of the page, which its attributes name. */
  kindsOnPage?: string
}

/** A kind that no longer exists stays that of its tag until its user chooses another. */
function drawKinds({ title, kinds, isLocked, kindsOnPage }: Manner, { kind, text: name }: Tag, position: number): TemplateResult {
  const known = kinds.find(({ code }) => code === kind)
  const offered = known || !kind ? kinds : [{ code: kind, label: kind, colour: '' }, ...kinds]
  const { colour, code } = known ?? offered[0] ?? { colour: '', code: '' }
  return html`<span id="${title}.selectspan${position}"><select id="${title}.select${position}" class="customYesNoLblFlkerPosition" style=${styleMap({ color: colour })}
    ?disabled=${isLocked} aria-label="${text.kindOf} ${name}" onchange=${kindsOnPage !== undefined && !isLocked ? 'onSelect(event)' : nothing}>${offered.map(
      (one) =>
        html`<option value=${one.code} style=${styleMap({ color: one.colour })} ?selected=${one.code === code} .selected=${live(one.code === code)}>${one.label}</option>`,
    )}</select></span>`
}

export function drawTag(entry: TagEntry, position: number, manner: Manner): TemplateResult {
  const { title, isLocked, kindsOnPage } = manner
  const calls = kindsOnPage !== undefined && !isLocked
  const words = isTag(entry) ? entry.text.trim() : entry
  const id = `${title}.inputspan${position}`
  // A blank may be followed by another word.
  const typed = isTag(entry) && document.activeElement?.id === id ? entry.text : words
  // The text is an input: a tap on it begins to change it.
  const content = isTag(entry)
    ? html`<input id=${id} class="inputSpan" size=${Math.max(words.length, 1)} autocomplete="off" enterkeyhint="done" aria-label="${text.tag} ${position + 1}"
        ?readonly=${isLocked} value=${words} .value=${live(typed)} onkeyup=${calls ? 'keyUpEdit(event)' : nothing}
        onblur=${calls ? 'onBlur(event)' : nothing}>${drawKinds(manner, entry, position)}`
    : html`<span id=${id} class="inputSpan">${words}</span>`
  const remove = calls ? 'removeInsignia(event)' : undefined
  return drawChip({
    words,
    content,
    style: 'chip tag',
    takeOut: isLocked ? undefined : fields.takeOut,
    place: { title, part: 'insignia', position },
    call: remove,
  })
}

/** Tags with their coloured kinds, and behind them the box for further ones. */
export function drawTags(value: string, manner: Manner): TemplateResult {
  const { title, isLocked, kindsOnPage } = manner
  const calls = kindsOnPage !== undefined && !isLocked
  const input = html`<input id="${title}.input" class="inputTag" title=${title} autocomplete="off" enterkeyhint="done" aria-label=${text.newTag}
    placeholder=${isLocked ? '' : value && !calls ? text.add : text.severalTags} ?disabled=${isLocked} onkeyup=${calls ? 'keyUp(event)' : nothing}
    onblur=${calls ? 'setData(event)' : nothing} onfocus=${calls ? 'myFunction(this)' : nothing} onclick=${calls ? 'myFunction(this)' : nothing}>`
  return html`${readTags(value).map((entry, position) => drawTag(entry, position, manner))}${input}<div id="${title}.hidden" type="hidden" value=${value} hidden
    kinds=${calls ? encodeURIComponent(kindsOnPage) : nothing}></div>`
}
