/*
 * Shows a form in a sheet over the open record, sends what is filled in and hands back the rows
 * that the server makes of it. The form has a row store and a model of its own, so nothing typed
 * here reaches the record. Done waits for running lookups, checks the open fields and sends them;
 * a refusal is shown at the fields and the sheet stays for another try. `result` settles once,
 * with the rows or, when the sheet closes first, with nothing.
 */
import { html } from 'lit'
import { busy } from '../../../kit/popups/busy.ts'
import { ChangeSetEnvelope } from '../../../wire/records/changeSet.ts'
import type { FormRows } from '../../../wire/records/formRows.ts'
import { type AskedForm, type UserAction, userActionData } from '../../../wire/records/userAction.ts'
import { FormSheet } from '../../core/frame/popups/FormSheet.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { goesOnAnyway } from '../../core/requests/warnings.ts'
import type { Descriptor } from '../../fields/Descriptor.ts'
import { describeFields } from '../../fields/describeFields.ts'
import { bringOut, drawFreeForm } from '../../fields/layout/drawFreeForm.ts'
import { focusToNextWidget } from '../../fields/layout/focusToNextWidget.ts'
import { checkField, fillUntouched } from '../../fields/values/checkField.ts'
import { type Field, FormDataModel } from '../../objects/record/FormDataModel.ts'
import { RowStore } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { text } from '../texts.ts'

/** Over the open record: what an action wants to know from its user. It stays there until the server has taken it. */
export class ClientServiceHandler4Container {
  /** The rows that are others now; nothing when its user gives up. */
  readonly result: Promise<FormRows | undefined>
  readonly #rows = new RowStore()
  readonly #model = new FormDataModel(this.#rows)
  readonly #fields: Descriptor[]
  readonly #form: HTMLElement
  readonly #sheet: FormSheet
  /** What typed codes bring along. */
  #coming: Promise<unknown> = Promise.resolve()
  /**
   * The promise in the constructor sets it at once, before a button can be pressed.
   */
  #end!: (result?: FormRows) => void

  /** `header`: what the server was told of the form with the first request. */
  constructor(
    editor: Editor,
    private readonly asked: UserAction,
    private readonly header: string,
    { layout, row }: AskedForm,
  ) {
    const { details, editorId, keys, mode, left: until } = editor
    const { object, action } = asked
    this.#sheet = new FormSheet({
      styles: 'tnc-bubblebox',
      glass: 'bgGlass SH4ContainerBgGlass',
      // A function, since `#sheet` has no value yet while its own options are being put together.
      dismiss: () => this.#sheet.close(),
      until,
      entry: this,
    })
    this.#sheet.element.id = 'serviceHandler4Popup'
    this.result = new Promise((resolve) => {
      this.#end = resolve
      // Covers each way of closing, also when the editor is left. After a success it comes too
      // late to change anything, as a promise keeps its first result.
      this.#sheet.closed.addEventListener('abort', () => resolve(undefined), { once: true })
    })
    this.#model.setFormNo(row.form)
    this.#model.setDomId(row.domID)
    this.#rows.offer([row])
    this.#fields = describeFields(layout, details, row.form, row.domID)
    const context = {
      model: this.#model,
      isViewed: false,
      record: { object, editorId, keys, mode, columns: layout.ColumnObject.map(({ name }) => name) },
      changed() {},
      awaitLookup: (coming: Promise<void>) => {
        // Joined to the earlier ones, so that a second lookup doesn't hide a first one that is
        // still running.
        this.#coming = Promise.all([this.#coming, coming])
      },
      until: this.#sheet.closed,
    }
    this.#form = drawFreeForm({ layout, fields: this.#fields, context })
    this.#sheet.show(
      action.title,
      html`<div class="sheet-head"><h2>${action.title}</h2></div>
        ${this.#form}
        <div class="sheet-foot two">
          <button type="button" class="button" @click=${this.#sheet.close}>${text.Cancel}</button>
          <button type="button" class="button primary" @click=${() => void this.#done()}>${text.Done}</button>
        </div>`,
    )
    // After `show`, because an element outside the page can't take the focus.
    focusToNextWidget(this.#form)
  }

  get hasEntry(): boolean {
    return this.#model.isChanged
  }

  async #done(): Promise<void> {
    // On some phones a tap on a button leaves the focus in the field.
    this.#form.querySelector<HTMLElement>(':focus')?.blur()
    // Leaving the field may have started a lookup just now, so the blur has to come before this
    // wait.
    await busy(this.asked.action.title, () => this.#coming)
    if (this.#sheet.closed.aborted) return
    // What the model says of a field can change while the form is open; `hidden` and `fixed` come
    // from its description. A field must pass both to be checked.
    const isOpen = ({ protect, visible }: Field): boolean => visible && !protect
    const open = this.#fields.filter(({ id, hidden, fixed }) => !hidden && !fixed && isOpen(this.#model.get(id)))
    // Before the check, which reads the values from the model again.
    fillUntouched(this.#model, open)
    const errors = open.map((field) => [field, checkField(field, this.#model.get(field.id).value, this.#model.cameWith(field.id))] as const)
    // Marking runs even without errors, since the empty texts wipe out those of the last try.
    if (!this.#mark(errors)) await this.setServiceHandlerData(this.#model.getWizardDetailXml(this.asked.object, this.#model.formNo))
  }

  /** Sends what was filled in. A refusal leaves it where it is. */
  async setServiceHandlerData(change: string): Promise<void> {
    const request = { ...this.asked, changes: ChangeSetEnvelope(this.header, change) }
    const answer = await ask(userActionData, request, { busy: this.asked.action.title, signal: this.#sheet.closed })
    // If the sheet was closed meanwhile, the answer is dropped without a word to its user.
    const rows = this.#sheet.closed.aborted ? undefined : await this.#settle(answer)
    if (!rows) return
    // The rows first: closing settles `result` with nothing if it is still open.
    this.#end(rows)
    this.#sheet.close()
  }

  /** What applies now; nothing where the server has not done it, and its user knows. */
  async #settle(answer: Answer<FormRows>): Promise<FormRows | undefined> {
    if (answer.kind === 'reply') return answer.reply
    const isWarning = answer.kind === 'refused' && answer.warning
    if (isWarning && (await goesOnAnyway(answer.message))) {
      // The reply to a warning carries the rows as well, so going on needs no second request. If
      // they aren't in it, the action counts as not done.
      const rows = userActionData.read(answer.text)
      if (rows.kind === 'rows') return rows
      await ZynAlert.showAlert(text.notDone)
      return undefined
    }
    // A warning has been shown already by the question above, and would appear twice.
    if ('message' in answer && !isWarning) await ZynAlert.showAlert(answer.message)
    const errors = answer.kind === 'refused' ? answer.errors : []
    // Goes through all fields, not just the wrong ones: with an error at the second of three it
    // gives '', the text, '', and so clears old marks.
    this.#mark(this.#fields.map((field) => [field, errors.find((error) => error.field === field.name)?.description ?? '']))
    return undefined
  }

  /** Says at each field what is wrong with it, and leads to the first of them. */
  #mark(errors: readonly (readonly [Descriptor, string])[]): boolean {
    this.#model.take(errors.map(([{ id }, error]) => [id, { error }]))
    // The first in the order of the form. Without an error the empty list leaves `wrong`
    // undefined, and the focus stays where it is.
    const [wrong] = errors.find(([, error]) => error) ?? []
    if (wrong) bringOut(this.#form, wrong.id)?.closest<HTMLElement>('input, select, textarea')?.focus()
    return wrong !== undefined
  }
}
