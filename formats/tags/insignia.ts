/*
 * Draws a tag field as markup and answers the events that this markup names. The state stands in
 * the page: the hidden element holds the value and the kinds, and a chip's position says which
 * entry it is. A handler finds these through ChipsOnPage, works out the new value with the
 * functions of tagValue, and tells it.
 */
import { cleanMarkup } from '../../kit/texts/markup.ts'
import { markupText } from '../markupText.ts'
import { ChipsOnPage } from './ChipsOnPage.ts'
import { drawTag, drawTags } from './drawTags.ts'
import { readKinds } from './tagKinds.ts'
import { addTags, faultOfTags, readTags, removeAt, setKind, setText, sortTyped } from './tagValue.ts'

/** The markup of a tag field, for pages that place it themselves. */
const insignia = (fldValue: string, transMode: string, title: string, jsonData: string): string =>
  markupText(drawTags(fldValue, { title, kinds: readKinds(jsonData), isLocked: transMode === 'V', kindsOnPage: jsonData }))

/** Adds what stands in the box as tags. What can't be one stays there as it was typed, and its user reads why. */
function add(box: HTMLInputElement): Element | undefined {
  const field = new ChipsOnPage(box)
  const kindsOnPage = decodeURIComponent(field.hidden.getAttribute('kinds') ?? '')
  const kinds = readKinds(kindsOnPage)
  const kind = kinds[0]?.code ?? ''
  const { tags, others } = sortTyped(box.value)
  box.value = others
  // "a,10:30" leaves "10:30" in the box. Made into a tag against an empty value, it yields the
  // message about the colon; with nothing left over, an older message goes away.
  field.say(faultOfTags(addTags('', others, kind), ''))
  const value = addTags(field.value, tags, kind)
  const before = readTags(field.value).length
  // addTags appends, so whatever lies behind the old count is new. A text that is there already
  // adds nothing.
  const added = readTags(value).slice(before)
  if (!added.length) return undefined
  const manner = { title: field.title, kinds, isLocked: false, kindsOnPage }
  // New chips count on from the old ones: with two there, the next gets position 2, which is its
  // place in the value.
  box.before(...added.map((tag, at) => cleanMarkup(markupText(drawTag(tag, before + at, manner)))))
  field.tell(value)
  return box.previousElementSibling ?? undefined
}

const inputOf = ({ target }: Event): HTMLInputElement => target as HTMLInputElement

/** The markup calls them. */
export const tagCalls = {
  keyUp(event: Event): void {
    const box = inputOf(event)
    if (!box.value.trim().endsWith(',')) return
    const typed = box.value
    const chip = add(box)
    // What is there already stays in the box.
    if (!chip) box.value ||= typed.replaceAll(',', '')
    const kinds = chip?.querySelector('select')
    // The user says which kind it is.
    if (kinds && kinds.options.length > 1) kinds.showPicker?.()
  },
  setData: (event: Event): void => void add(inputOf(event)),
  myFunction: (input: Element): void => input.scrollIntoView({ block: 'nearest' }),
  onSelect({ target }: Event): void {
    const list = target as HTMLSelectElement
    const field = new ChipsOnPage(list)
    list.style.color = list.selectedOptions[0]?.style.color ?? ''
    field.tell(setKind(field.value, field.position, list.value))
    field.input?.focus()
  },
  keyUpEdit(event: Event): void {
    const box = inputOf(event)
    if (box.value.includes(',')) box.value = box.value.replaceAll(',', '')
  },
  onBlur(event: Event): void {
    const field = new ChipsOnPage(inputOf(event))
    const value = setText(field.value, field.position, inputOf(event).value)
    // A tag that had a colon before is no fault while it is unchanged; a newly typed one is, and
    // then the value isn't told.
    const fault = faultOfTags(value, field.value)
    field.say(fault)
    if (!fault) field.tell(value)
  },
  removeInsignia({ target }: Event): void {
    const field = new ChipsOnPage(target as Element)
    const value = removeAt(field.value, field.position)
    field.removeChip()
    // Told last, when the chips behind have moved up and their positions fit the shorter value
    // again.
    field.tell(value)
  },
}

/** Scripts ask for it. */
export const tagFunctions = { insignia }
