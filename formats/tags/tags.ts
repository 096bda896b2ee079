import { html, render, type TemplateResult } from 'lit'
import { ask } from '../../client/core/requests/ask.ts'
import { connectionKey } from '../../client/core/storage/connectionKey.ts'
import { text as frame } from '../../client/core/texts.ts'
import type { Descriptor } from '../../client/fields/Descriptor.ts'
import type { FieldEntry } from '../../client/fields/FieldEntry.ts'
import type { FieldKind } from '../../client/fields/FieldKind.ts'
import { logged } from '../../kit/log.ts'
import { restButtons } from '../../kit/restButtons.ts'
import { scopeObject } from '../../wire/lookups/scopeData.ts'
import { hasFormat } from '../hasFormat.ts'
import { text } from '../texts.ts'
import { drawTags } from './drawTags.ts'
import { kindsOfOptions, readKinds, type TagKind } from './tagKinds.ts'
import { addTags, faultOfTags, isTag, readTags, removeAt, setKind, setText, tidyTags } from './tagValue.ts'

/** Kinds that stand in a file of the server are asked for once; those that couldn't be had, with the next drawing. */
const loaded = new WeakMap<Descriptor, TagKind[]>()
async function loadKinds(field: Descriptor): Promise<TagKind[] | undefined> {
  const { source } = field
  const answer = await ask(scopeObject, { source }, { keep: connectionKey(`SCOPE_DATA_${source}`), busy: false })
  if (answer.kind === 'reply') loaded.set(field, readKinds(answer.reply))
  return loaded.get(field)
}

const positionOf = (part: Element): number => Number(part.closest('[position]')?.getAttribute('position'))

/** What the user does in the field, wherever in it. */
function listen(entry: FieldEntry, kinds: readonly TagKind[]) {
  const add = (box: HTMLInputElement): boolean => {
    const value = addTags(entry.value, box.value, kinds[0]?.code ?? '')
    box.value = ''
    if (value === entry.value) return false
    entry.choose(value)
    return true
  }
  const input = ({ target }: Event): void => {
    const box = target as HTMLInputElement
    if (box.matches('.inputSpan')) entry.type(setText(entry.value, positionOf(box), box.value))
    if (!box.matches('.inputTag') || !box.value.includes(',')) return
    const field = box.parentElement!
    // A tag is followed by the question of which kind it is.
    if (add(box) && kinds.length > 1) logged('tags', 'input', () => [...field.querySelectorAll('select')].at(-1)?.showPicker?.())
  }
  const change = ({ target }: Event): void => {
    if (!(target instanceof HTMLSelectElement)) return
    entry.choose(setKind(entry.value, positionOf(target), target.value))
  }
  const key = (event: KeyboardEvent): void => {
    const box = event.target as HTMLInputElement
    if (event.key !== 'Enter' || !box.matches('.inputTag') || !box.value.trim()) return
    event.preventDefault()
    add(box)
  }
  const press = ({ target }: Event): void => {
    const button = (target as Element).closest('.deleteButton')
    if (!button) return
    const field = button.closest('.multiInput')!
    restButtons(field)
    entry.choose(removeAt(entry.value, positionOf(button)))
    // The keyboard of a phone would cover what the user has just looked at.
    if (matchMedia('(pointer: fine)').matches) field.querySelector<HTMLElement>('.inputTag')?.focus()
  }
  const leave = ({ target }: Event): void => {
    // Who looks something up in another window comes back to his half word.
    if (target !== document.activeElement && (target as Element).matches('.inputTag')) add(target as HTMLInputElement)
  }
  return { input, change, key, press, leave }
}

function drawField(field: Descriptor, value: string, isLocked: boolean, entry: FieldEntry, kinds: readonly TagKind[]): TemplateResult {
  const { input, change, key, press, leave } = listen(entry, kinds)
  return html`<div id=${field.id} fieldid=${field.id} divTitle=${field.id} class="multiInput" role="group" tabindex="-1" aria-label=${field.label}
    @input=${input} @change=${change} @keydown=${key} @click=${press} @focusout=${leave}>${drawTags(value, { title: field.id, kinds, isLocked })}</div>`
}

/** Kinds that are on their way: until they are there nothing can be entered, and its user can ask for them again. */
function drawLate(field: Descriptor, isLocked: boolean, draw: (kinds?: readonly TagKind[]) => TemplateResult): HTMLElement {
  const place = Object.assign(document.createElement('div'), { className: 'late' })
  const load = async (): Promise<void> => {
    render(draw(), place)
    const kinds = await loadKinds(field)
    const again = html`<p role="alert">${text.noKinds} <button type="button" class="button" @click=${load}>${frame.tryAgain}</button></p>`
    render(html`${draw(kinds)}${kinds || isLocked ? null : again}`, place)
  }
  void load()
  return place
}

/** Short texts, each with a coloured word that says what it means. */
export const tags: FieldKind = {
  name: 'textwithclass',
  labelStyle: 'multiInputLabel',
  grows: true,
  tidy: tidyTags,
  faultOf: faultOfTags,
  fits: (field) => hasFormat(field, 'textwithclass', 'insignia-field'),
  words(value) {
    const [first, ...others] = readTags(value).map((entry) => (isTag(entry) ? entry.text.trim() : entry))
    return first === undefined ? '' : `${first}${others.length ? '...' : ''}`
  },
  valuesIn: (value) => value.split(','),
  draw(field, state, entry) {
    // A tag that is added before its kinds are known would have none.
    const draw = (kinds?: readonly TagKind[]) => drawField(field, state.value, !kinds || entry.isLocked(state), entry, kinds ?? [])
    const kinds = field.options || !field.source ? kindsOfOptions(field.options ?? []) : loaded.get(field)
    return html`${kinds ? draw(kinds) : drawLate(field, entry.isLocked(state), draw)}`
  },
}
