import { readExpression } from '../../kit/texts/expression.ts'
import { type ActionInfoBean, actionAttributes, serviceAttributes } from '../../wire/details/ActionInfoBean.ts'
import type { FormButton } from '../../wire/details/FormButton.ts'
import { formFields, type ObjFormDetails } from '../../wire/details/formDetails.ts'
import { type LayoutElement, layoutAttributes } from '../../wire/details/formMetadata.ts'
import { type LinkActionInfoBean, linkChildren } from '../../wire/details/LinkActionInfoBean.ts'
import { type ObjectDetailsReply, objectFields } from '../../wire/details/objectDetails.ts'
import type { PophelpDescriptor } from '../../wire/lookups/PophelpDescriptor.ts'
import { readFilterExpression, rowTest } from '../../wire/search/filterExpression.ts'
import type { ObjectSearch } from '../../wire/search/objectSearch.ts'
import type { QuickFilter } from '../../wire/search/tagging.ts'
import { checkCalendar, type OwnCalendar } from './calendar/OwnCalendar.ts'
import { CompanyMistake, checkEntries, checkEntry, type Fields } from './checkEntry.ts'
import { checkReport, type OwnReport } from './printing/OwnReport.ts'
import { linesOf, type Recipe } from './records/recipes.ts'

/** A kind of record that the company keeps. Values that are not explained here mean what `wire/` says of them. */
export interface BusinessObject extends Partial<Omit<ObjectDetailsReply['object'], 'feedForm'>> {
  code: string
  title: string
  type: string
  /** Works without a network, too. */
  offline?: boolean
  forms: Form[]
  actions?: Action[]
  links?: Partial<LinkActionInfoBean>[]
  search?: Search
  tags?: Tag[]
  documentTypes?: TakenType[]
  documents?: OwnDocument[]
  quickFilters?: OwnQuickFilter[]
  chain?: InChain
  map?: ShownOnMap
  calendar?: OwnCalendar
  report?: OwnReport
  /** Each new record is a post: the columns with its group and its words. */
  post?: { group: string; text: string }
}

/** What a page of type "M" shows for its criteria, which have the names of these columns. */
interface ShownOnMap {
  /** Whose records are shown. */
  object: string
  /** The column that names where it was, and that column of the record with the position: "cust_code.position". */
  place: string
  since: string
  by: string
}

/** How a record stands among those that belong together, such as an order, its shipment and its invoice. All names are columns of its first form. */
export interface InChain {
  /** Which names the record before it. */
  follows?: string
  icon: string
  /** Says how the record is: its value -> "good", "warn" or "bad". */
  state?: string
  tones?: Record<string, string>
  date?: string
  amount?: string
  /** What is told of it when it is opened there. */
  details: string[]
}

/** What its records take documents as. */
interface TakenType {
  name: string
  /** Kinds of content: "IMAGE". */
  content: string[]
  least?: number
  /** Any number, when left out. */
  most?: number
}

/** A document that its records have from the start. */
interface OwnDocument {
  /** Of its file in the company's folder. */
  id: string
  name: string
  documentType?: string
  description?: string
  /** The code of the user who has added it, and when. */
  by?: string
  date?: string
  deleted?: boolean
  /** The key of the record that has it; all have it, when left out. */
  of?: string
}

/** What users can put on its records. */
interface Tag {
  id: string
  text: string
  color: string
}

/** A filter for rows that have arrived: a condition, or the values of a column. */
interface OwnQuickFilter {
  name: string
  /** The form to whose rows it belongs; the first one when left out. */
  form?: string
  expression?: string
  column?: string
  gui?: QuickFilter['gui']
  /** In use from the start. */
  default?: boolean
}

/** How its records can be searched for. */
export interface Search extends Partial<Pick<ObjectSearch, 'operators' | 'period' | 'yearStart' | 'yearEnd'>> {
  /** Columns of the first form. */
  fields: string[]
  arguments?: Argument[]
  filters?: Filter[]
}

/** A value with which the list is asked for. */
interface Argument {
  name: string
  title: string
  type?: string
  mandatory?: boolean
  /** The condition that it makes: a prompt stands where its value comes. */
  finds: string
}

interface Filter {
  name: string
  expression: string
  /** In use as soon as the list is opened. */
  default?: boolean
}

export interface Form extends Partial<Omit<ObjFormDetails, 'no' | 'TranIdCols'>> {
  title: string
  /** How many there are, in a record between how many, or the rows themselves. */
  rows: number | [from: number, to: number] | string[][]
  /** The columns that those rows give. */
  listed?: string[]
  /** What an editor offers on it. */
  buttons?: FormButton['name'][]
  columns: Column[]
  /** The column whose object's records are offered: the user of the form chooses among them. */
  offers?: string
  /** The rows that a new record has in it. */
  initial?: Record<string, string>[]
  /** The column whose amount is taxed, and the taxes: code -> the condition on the row under which it applies. */
  taxes?: { on: string; environments: Record<string, string> }
}

export interface Column extends Partial<LayoutElement<'ColumnObject'>> {
  name: string
  label?: string
  key?: boolean
  /** Caption of the box in which the form shows it. */
  group?: string
  /** What can be chosen: the kept value -> its words. */
  options?: Record<string, string>
  /** The object whose keys are the values. */
  object?: string
  value?: Recipe
  lookup?: Partial<PophelpDescriptor>
  /** Condition on the records of that object under which they can be chosen; "row." stands before columns of this row. */
  choices?: string
  /** Conditions on the row under which it can't be edited, or isn't seen. */
  protectedIf?: string
  hiddenIf?: string
  /** Condition -> the message with which a row is refused where it holds, or that its user has to confirm. */
  refuse?: Record<string, string>
  warn?: Record<string, string>
}

export interface Action extends Partial<ActionInfoBean> {
  title: string
  /** New values of the record. */
  set?: Record<string, string>
  /** The record goes. */
  delete?: boolean
  /** What its user fills in first. Then it changes the rows of the form that he is in, and `set` may name what he has entered: "{reason}". */
  asks?: Column[]
  /** Columns of those rows, each with the one that says by how many per cent it rises. */
  raise?: Record<string, string>
  /** Condition -> the message with which the action is refused where it holds. */
  refuse?: Record<string, string>
}

/** Whether a record is entered page by page, while the server follows: a wizard or a process. */
export const isWizard = ({ type }: BusinessObject): boolean => /^[WZP]$/.test(type)

export const keyNames = ({ columns }: Form): string[] => columns.filter(({ key }) => key).map(({ name }) => name)

const texts = <Name extends string>(names: readonly Name[]): Record<Name, 'text?'> =>
  Object.fromEntries(names.map((name) => [name, 'text?'])) as Record<Name, 'text?'>
const keysOf = <Of extends object>(of: Of): (keyof Of)[] => Object.keys(of) as (keyof Of)[]

const objectValues: Fields<BusinessObject> = {
  ...texts(objectFields.filter((name) => name !== 'feedForm')),
  ...{
    code: 'text',
    title: 'text',
    type: 'text',
    offline: 'true or false?',
    forms: 'list',
    actions: 'list?',
    links: 'list?',
    search: 'value?',
    tags: 'list?',
    documentTypes: 'list?',
    documents: 'list?',
    quickFilters: 'list?',
    chain: 'value?',
    map: 'value?',
    calendar: 'value?',
    report: 'value?',
    post: 'group of texts?',
  },
}
const formValues: Fields<Form> = {
  ...texts(formFields),
  ...{
    title: 'text',
    rows: 'value',
    listed: 'list of texts?',
    offers: 'text?',
    buttons: 'list of texts?',
    columns: 'list',
    initial: 'list?',
    taxes: 'value?',
  },
}
const columnValues: Fields<Column> = {
  ...texts(layoutAttributes.ColumnObject),
  ...{ name: 'text', label: 'text?', key: 'true or false?', group: 'text?', options: 'group of texts?', object: 'text?' },
  ...{ value: 'value?', lookup: 'group of texts?', choices: 'text?', protectedIf: 'text?', hiddenIf: 'text?' },
  ...{ refuse: 'group of texts?', warn: 'group of texts?' },
}
const actionValues: Fields<Action> = {
  ...texts([...keysOf(actionAttributes), ...keysOf(serviceAttributes), 'serviceCode']),
  ...{ title: 'text', set: 'group of texts?', delete: 'true or false?', refuse: 'group of texts?' },
  ...{ asks: 'list?', raise: 'group of texts?' },
}
const linkValues: Fields<Partial<LinkActionInfoBean>> = texts([
  ...linkChildren.flatMap((name) => name ?? []),
  ...(['formNo', 'fieldName', 'autoInvoke'] as const),
])

const taxValues: Fields<NonNullable<Form['taxes']>> = { on: 'text', environments: 'group of texts' }

const searchValues: Fields<Search> = {
  ...{ operators: 'text?', period: 'text?', yearStart: 'text?', yearEnd: 'text?' },
  ...{ fields: 'list of texts', arguments: 'list?', filters: 'list?' },
}
const argumentValues: Fields<Argument> = { name: 'text', title: 'text', type: 'text?', mandatory: 'true or false?', finds: 'text' }
const filterValues: Fields<Filter> = { name: 'text', expression: 'text', default: 'true or false?' }

const takenTypeValues: Fields<TakenType> = { name: 'text', content: 'list of texts', least: 'whole number?', most: 'whole number?' }
const documentValues: Fields<OwnDocument> = {
  ...{ id: 'text', name: 'text', documentType: 'text?', description: 'text?', by: 'text?', date: 'text?' },
  ...{ deleted: 'true or false?', of: 'text?' },
}
const chainValues: Fields<InChain> = {
  ...{ follows: 'text?', icon: 'text', state: 'text?', tones: 'group of texts?', date: 'text?', amount: 'text?', details: 'list of texts' },
}

const tagValues: Fields<Tag> = { id: 'text', text: 'text', color: 'text' }
const quickFilterValues: Fields<OwnQuickFilter> = {
  ...{ name: 'text', form: 'text?', expression: 'text?', column: 'text?', gui: 'text?', default: 'true or false?' },
}

/** Throws the first {@link CompanyMistake} in it. */
export function checkObject(file: string, object: unknown): asserts object is BusinessObject {
  checkEntry(file, object, 'the object', objectValues)
  const { forms, actions = [], links = [] } = object
  checkEntries(file, forms, formValues)
  for (const [index, { title, columns, rows, offers, initial = [], taxes }] of forms.entries()) {
    checkEntries(file, columns, columnValues)
    checkEntries(file, initial, texts(columns.map(({ name }) => name)))
    if (taxes) checkEntry(file, taxes, `the taxes of "${title}"`, taxValues)
    for (const condition of Object.values(taxes?.environments ?? {})) checkCondition(file, condition)
    const open = columns.find(({ key, protect }) => key && !protect)
    if (open) throw new CompanyMistake(`${file}.json: "${open.name}" needs "protect": the server gives out the keys.`)
    if (offers && !columns.some(({ name, object }) => name === offers && object))
      throw new CompanyMistake(`${file}.json: "${title}" offers "${offers}", which is no column of its own with an object.`)
    const lost = columns.find((column) => !forms[(linesOf(column) ?? 1) - 1])
    if (lost) throw new CompanyMistake(`${file}.json: "${lost.name}" is made of form ${linesOf(lost)}, and there is none.`)
    const isGiven = Number.isInteger(rows) || (Array.isArray(rows) && rows.every(Array.isArray))
    const isBetween = Array.isArray(rows) && rows.length === 2 && rows.every(Number.isInteger)
    if (index ? !isBetween : !isGiven)
      throw new CompanyMistake(
        `${file}.json: "rows" of "${title}" must be ${index ? 'two whole numbers' : 'a whole number, or lists of values'}.`,
      )
  }
  if (!forms[0]?.columns.some(({ key }) => key)) throw new CompanyMistake(`${file}.json: the first form needs a key column.`)
  checkEntries(file, links, linkValues)
  if (object.search) checkSearch(file, object.search, forms[0]!.columns)
  if (object.calendar) checkCalendar(file, object.calendar)
  if (object.report)
    checkReport(
      file,
      object.report,
      forms[0]!.columns.map(({ name }) => name),
    )
  if (object.chain) checkChain(file, object.chain, forms[0]!.columns)
  checkEntries(file, object.tags ?? [], tagValues)
  checkEntries(file, object.documentTypes ?? [], takenTypeValues)
  checkEntries(file, object.documents ?? [], documentValues)
  checkEntries(file, object.quickFilters ?? [], quickFilterValues)
  for (const { form = '1', expression, column = '' } of object.quickFilters ?? [])
    checkConditions(file, [expression ?? `${column} = ''`], forms[Number(form) - 1]?.columns ?? [])
  checkEntries(file, actions, actionValues)
  for (const { asks = [] } of actions) checkEntries(file, asks, columnValues)
  const ruled: Partial<Column>[] = [
    ...actions.flatMap(({ refuse, asks = [] }) => [{ refuse }, ...asks]),
    ...forms.flatMap(({ columns }) => columns),
  ]
  for (const condition of ruled.flatMap(conditionsOf)) checkCondition(file, condition)
}

const conditionsOf = ({ refuse, warn, protectedIf = '', hiddenIf = '', choices = '' }: Partial<Column>): string[] =>
  [...Object.keys({ ...refuse, ...warn }), protectedIf, hiddenIf, choices].filter(Boolean)

function checkCondition(file: string, condition: string): void {
  try {
    readExpression(condition)
  } catch (error) {
    throw new CompanyMistake(`${file}.json: ${(error as Error).message}`)
  }
}

function checkSearch(file: string, search: Search, columns: Column[]): void {
  checkEntry(file, search, 'the search', searchValues)
  const { fields, filters = [], arguments: args = [] } = search
  checkEntries(file, filters, filterValues)
  checkEntries(file, args, argumentValues)
  const names = columns.map(({ name }) => name)
  const lost = fields.find((field) => !names.includes(field))
  if (lost) throw new CompanyMistake(`${file}.json: the search has the field "${lost}", which is no column of the first form.`)
  checkConditions(file, [...filters.map(({ expression }) => expression), ...args.map(({ finds }) => finds)], columns)
}

function checkChain(file: string, chain: InChain, columns: Column[]): void {
  checkEntry(file, chain, 'the chain', chainValues)
  const { follows, state, date, amount, details } = chain
  for (const name of [follows, state, date, amount, ...details])
    if (name && !columns.some((column) => column.name === name && (name !== follows || column.object)))
      throw new CompanyMistake(
        `${file}.json: the chain names "${name}", which is no column of the first form${name === follows ? ' with an object' : ''}.`,
      )
}

function checkConditions(file: string, conditions: readonly string[], columns: Column[]): void {
  const names = columns.map(({ name }) => name)
  for (const condition of conditions) {
    const expression = readFilterExpression(condition)
    const test = expression && rowTest(expression, (field) => (names.includes(field) ? 'text' : undefined), '')
    if (!test) throw new CompanyMistake(`${file}.json: "${condition}" is no condition on columns of its form.`)
  }
}
