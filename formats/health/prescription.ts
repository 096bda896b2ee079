/*
 * Reads the JSON text of a medication schedule, draws it as inputs, and writes the text anew when
 * one input has changed. Nothing is kept between calls: `draw` and `change` both parse the value
 * they are given, and `change` copies the schedule with one part replaced before it is written
 * whole. The ids in the drawing are the link between the two, for `change` knows an input by its
 * id alone. A value that can't be read gives undefined from both.
 */
import { html, nothing, type TemplateResult } from 'lit'
import { live } from 'lit/directives/live.js'
import moon from 'lucide-static/icons/moon.svg?raw'
import sun from 'lucide-static/icons/sun.svg?raw'
import sunrise from 'lucide-static/icons/sunrise.svg?raw'
import { icon } from '../../kit/icon.ts'
import { readObject } from '../../kit/texts/readObject.ts'
import { text } from '../texts.ts'
import type { Manner, ManyInputs } from './ManyInputs.ts'

/** When a dose is taken, and the letter that the value has for it. */
const slots = { Morning: 'M', Noon: 'N', Evening: 'E' } as const
type Slot = keyof typeof slots
/**
 * Morning, Noon, Evening: the key order of `slots` sets the order of the boxes and that of the
 * written flags.
 */
const slotNames = Object.keys(slots) as Slot[]
const slotIcons: Readonly<Record<Slot, string>> = { Morning: sunrise, Noon: sun, Evening: moon }

const dayChoices = ['1', '3', '7', '15', '30']
/**
 * Begins the ids of the day buttons, such as "For Next (In Days):.7"; `change` builds the same ids
 * to compare.
 */
const daysId = 'For Next (In Days):'

/** A medication schedule. */
interface Prescription {
  /** For how many days it runs; the value may have a number that can't be chosen here. */
  days: string
  isAfterMeal: boolean
  /**
   * Holds for one side of the meal only, the one that `isAfterMeal` names.
   */
  taken: ReadonlySet<Slot>
  notes: string
  /** Further schedules of the value: not shown, and never lost. */
  others: readonly unknown[]
}

function readPrescription(value: string): Prescription | undefined {
  // A blank value is an empty schedule that can be filled in, while text without a list under this
  // key is unreadable. `writePrescription` has to use the same key.
  const entries = value.trim() ? readObject(value)?.Perscription : []
  if (!Array.isArray(entries)) return undefined
  // The default steps in for an empty list only. A first entry of null stays null and is refused
  // by the next check, as a string or a number is.
  const [entry = {}, ...others] = entries
  if (!(entry instanceof Object)) return undefined
  // The number 1 and the text "1" read alike; a missing or null property reads as empty text.
  const said = (name: string): string => String((entry as Record<string, unknown>)[name] ?? '')
  const isAfterMeal = said('Meal_Def') === '1'
  // With Meal_Def "1", MA "1" and NB "1", only Morning is taken: the letter B belongs to the other
  // side of the meal and isn't looked at.
  const taken = new Set(slotNames.filter((slot) => said(`${slots[slot]}${isAfterMeal ? 'A' : 'B'}`) === '1'))
  return { days: said('Time'), isAfterMeal, taken, notes: said('Notes'), others }
}

/** Doses count on the side of the meal that holds: "MB" before it, "MA" after it. The order of the names is part of the value. */
function writePrescription({ days, isAfterMeal, taken, notes, others }: Prescription): string {
  const flag = (slot: Slot, isAfter: boolean): string => (isAfter === isAfterMeal && taken.has(slot) ? '1' : '0')
  // Morning alone, after the meal, gives MB "0", MA "1", and "0" for NB, NA, EB and EA.
  const flags = slotNames.flatMap((slot) => [
    [`${slots[slot]}B`, flag(slot, false)],
    [`${slots[slot]}A`, flag(slot, true)],
  ])
  const entry = { Time: days, ...Object.fromEntries(flags), Meal_Def: isAfterMeal ? '1' : '0', Notes: notes }
  return JSON.stringify({ Perscription: [entry, ...others] })
}

function drawPrescription({ days, isAfterMeal, taken, notes }: Prescription, { isLocked, isOnPage }: Manner): TemplateResult {
  // Lit leaves out an attribute whose value is `nothing`, so a locked drawing has neither a format
  // nor calls.
  const format = isLocked ? nothing : 'prescription'
  // The calls are attributes with script text, not listeners, for `setValue` hands the drawing out
  // as markup, and a listener would be lost there.
  const call = (call: string) => (isOnPage && !isLocked ? call : nothing)
  // `value` on a checkbox is the state at drawing time and doesn't follow a click; `changeValue`
  // therefore reads `checked` and passes on "1" or "0".
  const turned = call('changeValue(this.value, this.id)')
  // When the schedule runs for "10" days no button is pressed, and the "10" stays in the value
  // until one is chosen.
  const drawDay = (day: string) => html`<button type="button" id="${daysId}.${day}" value=${day} format=${format}
    buttonval=${isLocked ? nothing : Number(day === days)} aria-pressed=${day === days} ?disabled=${isLocked}
    onclick=${call('changeBgColor(this.value, this.id)')}>${day}</button>`
  // The `checked` attribute is what survives in markup. The property with `live` compares with the
  // box itself, so a box that the user has toggled still follows the value when it is drawn again.
  const drawSlot = (slot: Slot) => html`<label><input id="${slot}.value" type="checkbox" format=${format} value=${Number(taken.has(slot))}
    ?checked=${taken.has(slot)} .checked=${live(taken.has(slot))} ?disabled=${isLocked} onchange=${turned}><span id=${slot}>${icon(slotIcons[slot])}</span><span
    id="${slot}.label" type="label">${text[slot]}</span></label>`
  // An unlocked switch is labelled "after the meal" in both positions, as that is what switching
  // it on means; only a locked one names the side that holds.
  return html`<div role="group" aria-label=${text.forNext}><span id="${daysId}.label" type="label">${text.forNext}</span>
      <div class="tabs">${dayChoices.map(drawDay)}</div></div>
    <div class="doses">${slotNames.map(drawSlot)}</div>
    <div class="meal"><label class="switch"><span id="mealdef.label" type="label">${isLocked && !isAfterMeal ? text.beforeMeal : text.afterMeal}</span><input
      id="mealdef.value" type="checkbox" format=${format} value=${Number(isAfterMeal)} ?checked=${isAfterMeal} .checked=${live(isAfterMeal)}
      ?disabled=${isLocked} onchange=${turned}><span class="slider round"></span></label></div>
    <label class="notes"><span id="Notes:.label" type="label">${text.notes}</span><textarea id="Notes:.value" format=${format} ?readonly=${isLocked}
      onchange=${call('myfunction(this.value, this.id)')} .defaultValue=${notes} .value=${live(notes)}></textarea></label>`
}

/** For how many days, when and with which meal a medicine is taken, and notes. */
export const prescription: ManyInputs = {
  draw(value, manner) {
    const schedule = readPrescription(value)
    return schedule && drawPrescription(schedule, manner)
  },
  change(value, inputId, entered) {
    const schedule = readPrescription(value)
    if (!schedule) return undefined
    if (inputId === 'Notes:.value') return writePrescription({ ...schedule, notes: entered })
    // The doses move along to the other side: with Morning taken, "1" turns MB "1" into MA "1".
    if (inputId === 'mealdef.value') return writePrescription({ ...schedule, isAfterMeal: entered === '1' })
    if (dayChoices.some((day) => inputId === `${daysId}.${day}`)) return writePrescription({ ...schedule, days: entered })
    const slot = slotNames.find((one) => inputId === `${one}.value`)
    if (!slot) return undefined
    // Only the touched slot follows `entered`. From Morning and Evening, "Noon.value" with "1"
    // gives all three, and "Morning.value" with "0" leaves Evening.
    const taken = slotNames.filter((one) => (one === slot ? entered === '1' : schedule.taken.has(one)))
    return writePrescription({ ...schedule, taken: new Set(taken) })
  },
}
