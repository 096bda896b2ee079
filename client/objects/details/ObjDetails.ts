import { debug } from '../../../kit/log.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { readList } from '../../../kit/texts/lists.ts'
import type { ActionInfoBean } from '../../../wire/details/ActionInfoBean.ts'
import type { FormButton } from '../../../wire/details/FormButton.ts'
import type { ObjFormDetails } from '../../../wire/details/formDetails.ts'
import type { LinkActionInfoBean } from '../../../wire/details/LinkActionInfoBean.ts'
import { type ObjectDetailsReply, objectFields } from '../../../wire/details/objectDetails.ts'
import type { PophelpDescriptor } from '../../../wire/lookups/PophelpDescriptor.ts'
import { taxForm } from '../../../wire/records/taxes.ts'
import type { ObjectSearch } from '../../../wire/search/objectSearch.ts'
import { taxFormDetails } from './taxFormDetails.ts'

/** The letters of a form's actions, each once: "Q" lets rows be deleted, "N" and "S" go on or save after a scan. */
interface ActionWrapper {
  formNo: string
  values: string[]
}

const known = ofUser(() => new Map<string, ObjDetails>())
const isShared = ({ MOD_NAME }: PophelpDescriptor): boolean => MOD_NAME.toUpperCase() === 'X'

function byForm<Bean extends { formNo: string }>(beans: readonly Bean[]): Map<string, Bean[]> {
  const forms = new Map<string, Bean[]>()
  for (const bean of beans) {
    const form = forms.get(bean.formNo)
    if (form) form.push(bean)
    else forms.set(bean.formNo, [bean])
  }
  return forms
}

const addTo = <Texts extends object>(known: Texts | undefined, said: Texts): Texts => ({
  ...said,
  ...known,
  ...Object.fromEntries(Object.entries(said).filter(([, text]) => text)),
})

/** What the server says about an object: one record for each, filled when its details have been read. */
export class ObjDetails {
  /** The values of the whole object: rights, reference series, the feed's form. */
  object = Object.fromEntries(objectFields.map((name) => [name, ''])) as ObjectDetailsReply['object']
  /** In their order. */
  forms: readonly ObjFormDetails[] = []
  /** The columns of its feed, as links. */
  columns: readonly LinkActionInfoBean[] = []
  buttons: readonly FormButton[] = []
  /** How its feed can be searched; nothing where the server doesn't say it. */
  search?: ObjectSearch
  /** Form -> its key columns, each followed by ":". */
  readonly formPKFields = new Map<string, string>()
  readonly #wrappers = new Map<string, ActionWrapper>()
  readonly #descriptors = new Map<string, PophelpDescriptor>()
  #actions = new Map<string, ActionInfoBean[]>()
  #links = new Map<string, LinkActionInfoBean[]>()

  constructor(readonly name: string) {}

  static getObjDetails(name: string): ObjDetails {
    const details = known().get(name) ?? new ObjDetails(name)
    known().set(name, details)
    return details
  }

  /**
   * Lists are told of columns and the search, editors of forms and their buttons, and both of the rest as their server likes: neither takes
   * the other's away. Of actions and links a list is told all.
   */
  take({ object, forms, actions, links, columns, buttons, search }: ObjectDetailsReply): void {
    const said = forms.map((form) => addTo(this.getFormDetails(form.no), form))
    this.object = addTo(this.object, object)
    this.forms = [...new Map([...this.forms, ...said].map((form) => [form.no, form])).values()]
    if (columns.length) this.columns = columns
    if (buttons.length) this.buttons = buttons
    if (search) this.search = search
    this.createActionWrapper(actions)
    this.createLinksDetail(links)
    this.createFormPKFields(said)
  }

  /** What an editor is told: all forms in their order, and actions and links perhaps only of some. */
  takeForms(reply: ObjectDetailsReply): void {
    this.take({
      ...reply,
      actions: [...new Map([...this.#actions, ...byForm(reply.actions)]).values()].flat(),
      links: [...new Map([...this.#links, ...byForm(reply.links)]).values()].flat(),
    })
    this.forms = reply.forms.map(({ no }) => this.getFormDetails(no)!)
  }

  createActionWrapper(actions: readonly ActionInfoBean[]): void {
    this.#actions = byForm(actions)
    for (const { formNo, id } of actions) {
      const wrapper = this.#wrappers.get(formNo) ?? { formNo, values: [] }
      if (!wrapper.values.includes(id)) wrapper.values.push(id)
      this.#wrappers.set(formNo, wrapper)
    }
  }

  createLinksDetail(links: readonly LinkActionInfoBean[]): void {
    this.#links = byForm(links)
    debug(() => `In createLinksDetail formWiseLinksMap[${JSON.stringify(links)}]`)
  }

  createFormPKFields(forms: readonly ObjFormDetails[]): void {
    this.formPKFields.clear()
    for (const { no, TranIdCols } of forms) {
      const columns = checkNull(TranIdCols.trim())
      if (columns) this.formPKFields.set(no, `${columns}:`)
    }
    debug(() => `Testing ObjDetails createFormPKFields [${[...this.formPKFields].join(', ')}]`)
  }

  /** What holds for all objects gives way to the object's own; of its own the first one stays. */
  createPophelpDescriptors(descriptors: readonly PophelpDescriptor[]): void {
    for (const descriptor of descriptors) {
      const field = descriptor.FIELD_NAME.toUpperCase()
      const before = this.#descriptors.get(field)
      if (!before || (isShared(before) && !isShared(descriptor))) this.#descriptors.set(field, descriptor)
    }
  }

  /** Whether the user may begin a new record. Without a word about rights everything is allowed. */
  get canAdd(): boolean {
    const rights = this.object.rights.trim()
    return !rights || /[*ai]/i.test(rights)
  }

  /** Whether the user may keep what he has entered into a record. */
  get canEdit(): boolean {
    const rights = this.object.rights.trim()
    return !rights || /[*ae]/i.test(rights)
  }

  getFormDetails = (form: string | number): ObjFormDetails | undefined =>
    Number(form) === taxForm ? taxFormDetails : this.forms.find(({ no }) => no === String(form))
  getActionInfoBeans = (form: string | number): readonly ActionInfoBean[] => this.#actions.get(String(form)) ?? []
  getActionWrapper = (form: string | number): ActionWrapper | undefined => this.#wrappers.get(String(form))
  getLinkActionInfoBeans = (form: string | number): readonly LinkActionInfoBean[] => this.#links.get(String(form)) ?? []

  /** "item_code__from" has the lookup of "item_code", unless it has one of its own. */
  getPophelpDescriptor(field: string): PophelpDescriptor | undefined {
    const name = field.toUpperCase()
    return this.#descriptors.get(name) ?? this.#descriptors.get(name.split('__')[0]!)
  }

  /** A table, or cards: its rows are shown as a list, and opened one by one. */
  hasSeveralRows = (form: string | number): boolean => ['T', 'C'].includes(this.getFormDetails(form)?.scrFlag.toUpperCase() ?? '')

  /** Its rows belong to a row of another form, as taxes do. */
  isSubForm = (form: string | number): boolean => Number(form) === taxForm || readList(this.object.subForms).includes(String(form))

  /** The nearest form before it that is no sub-form. Rows of any form can be taxed, so taxes have none. */
  getParentFormNo(form: string | number): number {
    let parent = Number(form)
    while (parent > 0 && this.isSubForm(parent)) parent--
    return parent
  }

  isTaxed = (form: string | number): boolean => readList(this.object.taxForms).includes(String(form))

  isMandatoryForm = (form: string | number): boolean => {
    const mandatory = readList(this.object.mandatoryForms)
    debug(` isMandatoryForm madatoryFormsList[${mandatory}]`)
    return mandatory.includes(String(form))
  }
}
