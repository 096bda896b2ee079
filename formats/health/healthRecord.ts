/*
 * Reads a list of measurements from JSON text, draws an input for each, and writes the whole list
 * again when one of them changes. Nothing is kept between the calls: `draw` and `change` both read
 * the text that they are given. The label ties them together, since the ids are built from it and
 * an entry is found again by it. A text that can't be read completely gives undefined.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { guard } from 'lit/directives/guard.js'
import { live } from 'lit/directives/live.js'
import type { Manner, ManyInputs } from './ManyInputs.ts'

interface HealthRecordEntry {
  Type: string
  Label: string
  Value: string
  Unit: string
}

interface HealthRecord {
  entries: HealthRecordEntry[]
  /** Measurements in groups are only shown. */
  isGrouped: boolean
}

const isText = (member: unknown): boolean => typeof member === 'string' || typeof member === 'number'

function readEntry(given: unknown): HealthRecordEntry | undefined {
  // `Object` makes an empty object of null, so taking it apart can't throw; the missing members
  // then fail the check.
  const { Type, Label, Value, Unit } = Object(given)
  return [Type, Label, Value, Unit].every(isText)
    ? { Type: String(Type), Label: String(Label), Value: String(Value), Unit: String(Unit) }
    : undefined
}

function readHealthRecord(text: string): HealthRecord | undefined {
  let list: unknown
  try {
    // An empty text is a record without measurements, not an unreadable one.
    list = JSON.parse(text || '[]')
  } catch {}
  if (!Array.isArray(list)) return undefined
  // The length is checked because `every` is true for an empty list. If only some members are
  // lists, these fail as entries, and the whole text counts as unreadable.
  const isGrouped = list.length > 0 && list.every(Array.isArray)
  const entries = (isGrouped ? list.flat() : list).map(readEntry).filter((entry) => entry !== undefined)
  // One that is left out here would be lost with the next change; of two with one name, the wrong one might be changed.
  const isWhole = entries.length === (isGrouped ? list.flat() : list).length
  // Names may repeat in groups, as nothing is changed by name there.
  const hasOwnNames = isGrouped || new Set(entries.map(({ Label }) => Label)).size === entries.length
  return isWhole && hasOwnNames ? { entries, isGrouped } : undefined
}

/**
 * `Number` makes 0 of a blank text, so that is ruled out first.
 */
const isNumber = (value: string): boolean => value.trim() !== '' && Number.isFinite(Number(value))

function drawEntry({ Type, Label, Value, Unit }: HealthRecordEntry, { isLocked, isOnPage }: Manner): TemplateResult {
  // The keyboard of a phone stays the same while somebody types.
  const keyboard = guard([Label], () => (isNumber(Value) ? 'decimal' : nothing))
  // `live` compares with what the input holds at the moment, so typed text also gives way when the
  // value is set back to the one drawn before.
  return html`<label class="measure"><span id="${Label}.label" type="label">${Label}</span><input id="${Label}.value" autocomplete="off" enterkeyhint="next"
    format=${isLocked ? nothing : 'healthrecord'} size=${Value.length || 1} inputmode=${keyboard} ?readonly=${isLocked}
    onchange=${isOnPage && !isLocked ? 'myfunction(this.value, this.id)' : nothing} value=${Value} .value=${live(Value)}><span
    id="${Label}.unit">${Unit}</span><input id="${Label}.type" type="hidden" value=${Type}></label>`
}

/** Measurements below each other, each with its unit; their values can be changed. */
export const healthRecord: ManyInputs = {
  draw(value, { isLocked, isOnPage }) {
    const record = readHealthRecord(value)
    return record && html`${record.entries.map((entry) => drawEntry(entry, { isLocked: isLocked || record.isGrouped, isOnPage }))}`
  },
  change(value, inputId, entered) {
    const { entries, isGrouped } = readHealthRecord(value) ?? { entries: [], isGrouped: false }
    const changed = entries.find(({ Label }) => `${Label}.value` === inputId)
    if (!changed || isGrouped) return undefined
    // The entry was made by this very call, so nobody else sees it change. With it all numbers are
    // written back as text: 128 becomes "128".
    changed.Value = entered
    return JSON.stringify(entries)
  },
}
