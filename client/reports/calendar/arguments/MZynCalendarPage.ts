import { html } from 'lit'
import circleAlert from 'lucide-static/icons/circle-alert.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { calendarArguments } from '../../../../wire/calendar/calendarArguments.ts'
import type { CalendarArguments } from '../../../../wire/calendar/calendarEntries.ts'
import type { DataProvider } from '../../../../wire/calendar/calendarSetup.ts'
import type { FormMetadata } from '../../../../wire/details/formMetadata.ts'
import { mapLookup } from '../../../../wire/lookups/mapData.ts'
import type { ServerError } from '../../../../wire/refusal.ts'
import type { Content } from '../../../core/frame/WallToWallPanel.ts'
import { type Answer, ask } from '../../../core/requests/ask.ts'
import type { MenuEntry } from '../../../core/screens.ts'
import { loadObjectScript } from '../../../editor/order/objectScript.ts'
import type { Descriptor } from '../../../fields/Descriptor.ts'
import { describeFields } from '../../../fields/describeFields.ts'
import { LooseForm, plainField } from '../../../fields/layout/LooseForm.ts'
import { ObjDetails } from '../../../objects/details/ObjDetails.ts'
import { populatePopHelpFieldsList } from '../../../objects/lookup/popHelp.ts'
import { toEditorEntry } from '../../../objects/record/EditorEntry.ts'

/** What a calendar or a map is to show: whose entries, since when, and which kinds. */
export class MZynCalendarPage {
  readonly form: LooseForm
  readonly #fields: readonly Descriptor[]
  readonly #element: HTMLElement
  /** Why the server has refused what is set, where that concerns no single field. */
  #refusal = ''

  constructor(
    object: MenuEntry,
    layout: FormMetadata,
    providers: readonly DataProvider[],
    private readonly manner: { apply(): void; until: AbortSignal },
  ) {
    const described = describeFields(layout, ObjDetails.getObjDetails(object.name), 1, '1')
    this.#fields = [...described, ...providers.map(toSwitch)]
    const isCalendar = object.type.toUpperCase() === 'C'
    const lookups = isCalendar ? {} : { lookupList: mapLookup, input: described.map(({ name }) => `:${name}`).join() }
    this.form = new LooseForm(manner.until, () => {}, { object: object.name, editorId: '', keys: '', mode: 'A', ...lookups })
    this.#element = this.form.drawWhole(layout, this.#fields)
  }

  get isEmpty(): boolean {
    return this.#fields.every(({ hidden }) => hidden)
  }

  /** Something that has to be said is missing: nothing can be shown before. */
  get isMissing(): boolean {
    return this.#fields.some(({ id, required }) => required && !this.form.value(id))
  }

  get values(): CalendarArguments {
    return Object.fromEntries(this.#fields.map(({ id, name }) => [name, this.form.value(id)]))
  }

  /** Back to what is shown: the last changes may never have been applied. */
  take(shown: CalendarArguments): void {
    for (const { id, name } of this.#fields) {
      const value = shown[name]
      if (value !== undefined && value !== this.form.value(id)) this.form.set(id, value)
    }
  }

  /** Marks what is missing or wrong. False: there is something. */
  check(): boolean {
    const fault = this.form.findFault(this.#fields)
    if (fault) this.form.focus(fault.id)
    return !fault
  }

  /** The server doesn't show this: its reason stands at the field that it names. */
  refuse(errors: readonly ServerError[], message: string): void {
    const named = errors.flatMap(({ field, description }) => {
      const own = this.#fields.find(({ name }) => name === field)
      return own ? [[own.id, description] as const] : []
    })
    for (const [id, reason] of named) this.form.mark(id, reason)
    this.#refusal = named.length ? '' : message
  }

  loadBrowseDataDef(caption: string): Content {
    const apply = (): void => {
      this.#refusal = ''
      if (this.check()) this.manner.apply()
    }
    return html`${this.#refusal ? html`<p class="banner bad" role="alert">${icon(circleAlert)}<span>${this.#refusal}</span></p>` : null}${this.#element}
      <footer class="sheet-foot"><button type="button" class="button primary large awesome zynSearchOption-footer-btns" @click=${apply}>${caption}</button></footer>`
  }
}

const toSwitch = ({ object, title, isActive }: DataProvider): Descriptor =>
  plainField(`Detail1.1.${object}_DS_ACTIVE`, title, { format: '[toggle]', initial: isActive ? 'Y' : 'N' })

/** Everything that the form stands on: its fields with their lookups, and the functions that the object has for its page. */
export async function loadArguments(object: MenuEntry, until: AbortSignal): Promise<Answer<FormMetadata>> {
  const manner = { busy: false, signal: until } as const
  const [layout, lookups] = await Promise.all([
    ask(calendarArguments, { calendar: object.name }, { ...manner, keep: `${object.name}_GET_BROW_DATA_DEF`, fresh: true }),
    populatePopHelpFieldsList(ObjDetails.getObjDetails(object.name), { objectType: object.type, mayLack: true }, manner),
    loadObjectScript(toEditorEntry({ object, mode: 'V' })),
  ])
  return layout.kind === 'reply' && lookups.kind !== 'reply' ? lookups : layout
}
