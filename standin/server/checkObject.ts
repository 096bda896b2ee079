/*
 * Checks one business object with its forms, columns, actions, search, chain and the rest. The
 * tables name the fields of each part, mostly built from the attribute lists of the wire formats,
 * and `checkObject` applies them from the outside in. It then tests what a table can't express:
 * names that must be columns, numbers of forms, and conditions that must be readable. Each step
 * relies on the shapes that earlier steps have checked, so the order matters.
 */
import { readExpression } from '../../kit/texts/expression.ts'
import { actionAttributes, serviceAttributes } from '../../wire/details/ActionInfoBean.ts'
import { formFields } from '../../wire/details/formDetails.ts'
import { layoutAttributes } from '../../wire/details/formMetadata.ts'
import { type LinkActionInfoBean, linkChildren } from '../../wire/details/LinkActionInfoBean.ts'
import { objectFields } from '../../wire/details/objectDetails.ts'
import { fieldOf, readFilterExpression } from '../../wire/search/filterExpression.ts'
import type {
  Action,
  Argument,
  BusinessObject,
  Column,
  Filter,
  Form,
  InChain,
  OwnDocument,
  OwnQuickFilter,
  Search,
  Tag,
  TakenType,
} from './businessObject.ts'
import { checkCalendar } from './calendar/OwnCalendar.ts'
import { CompanyMistake, checkEntries, checkEntry, type Fields } from './checkEntry.ts'
import { checkReport } from './printing/OwnReport.ts'
import { linesOf } from './records/recipes.ts'

/**
 * Makes a table in which every given name is an optional text. The cast brings back the names,
 * which `Object.fromEntries` loses.
 */
const texts = <Name extends string>(names: readonly Name[]): Record<Name, 'text?'> =>
  Object.fromEntries(names.map((name) => [name, 'text?'])) as Record<Name, 'text?'>
const keysOf = <Of extends object>(of: Of): (keyof Of)[] => Object.keys(of) as (keyof Of)[]

/**
 * The fields below the spread override it, which makes `code` or `title` required even where the
 * wire format lists them. `feedForm` is taken out, so an object that has it is refused.
 */
const objectValues: Fields<BusinessObject> = {
  ...texts(objectFields.filter((name) => name !== 'feedForm')),
  code: 'text',
  like: 'text?',
  where: 'text?',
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
}
/**
 * `rows` accepts everything here because its shape depends on the place of the form, which only
 * `checkObject` knows.
 */
const formValues: Fields<Form> = {
  ...texts(formFields),
  title: 'text',
  rows: 'value',
  listed: 'list of texts?',
  offers: 'text?',
  buttons: 'list of texts?',
  columns: 'list',
  initial: 'list?',
  taxes: 'value?',
}
const columnValues: Fields<Column> = {
  ...texts(layoutAttributes.ColumnObject),
  name: 'text',
  label: 'text?',
  key: 'true or false?',
  group: 'text?',
  options: 'group of texts?',
  object: 'text?',
  value: 'value?',
  lookup: 'group of texts?',
  choices: 'text?',
  protectedIf: 'text?',
  hiddenIf: 'text?',
  refuse: 'group of texts?',
  warn: 'group of texts?',
}
const actionValues: Fields<Action> = {
  ...texts([...keysOf(actionAttributes), ...keysOf(serviceAttributes), 'serviceCode']),
  title: 'text',
  set: 'group of texts?',
  delete: 'true or false?',
  refuse: 'group of texts?',
  asks: 'list?',
  raise: 'group of texts?',
}
/**
 * Some places in `linkChildren` may have no name; `flatMap` drops them.
 */
const linkValues: Fields<Partial<LinkActionInfoBean>> = texts([
  ...linkChildren.flatMap((name) => name ?? []),
  ...(['formNo', 'fieldName', 'autoInvoke'] as const),
])

const taxValues: Fields<NonNullable<Form['taxes']>> = { on: 'text', environments: 'group of texts' }

const searchValues: Fields<Search> = {
  operators: 'text?',
  period: 'text?',
  yearStart: 'text?',
  yearEnd: 'text?',
  fields: 'list of texts',
  arguments: 'list?',
  filters: 'list?',
}
const argumentValues: Fields<Argument> = { name: 'text', title: 'text', type: 'text?', mandatory: 'true or false?', finds: 'text' }
const filterValues: Fields<Filter> = { name: 'text', expression: 'text', default: 'true or false?' }

const takenTypeValues: Fields<TakenType> = { name: 'text', content: 'list of texts', least: 'whole number?', most: 'whole number?' }
const documentValues: Fields<OwnDocument> = {
  id: 'text',
  name: 'text',
  documentType: 'text?',
  description: 'text?',
  by: 'text?',
  date: 'text?',
  deleted: 'true or false?',
  of: 'text?',
}
const chainValues: Fields<InChain> = {
  follows: 'text?',
  icon: 'text',
  state: 'text?',
  tones: 'group of texts?',
  date: 'text?',
  amount: 'text?',
  details: 'list of texts',
  overview: 'list of texts?',
}

const tagValues: Fields<Tag> = { id: 'text', text: 'text', color: 'text' }
const quickFilterValues: Fields<OwnQuickFilter> = {
  name: 'text',
  form: 'text?',
  expression: 'text?',
  column: 'text?',
  gui: 'text?',
  default: 'true or false?',
}

/** Throws the first {@link CompanyMistake} in it. */
export function checkObject(file: string, object: unknown): asserts object is BusinessObject {
  checkEntry(file, object, 'the object', objectValues)
  const { forms, actions = [], links = [] } = object
  checkEntries(file, forms, formValues)
  for (const [index, { title, columns, rows, offers, initial = [], taxes }] of forms.entries()) {
    checkEntries(file, columns, columnValues)
    // A line of initial values may only have columns of its own form. An empty text is refused, as
    // an optional text must be left out and not blank, so a column without a value has to be
    // missing from the line.
    checkEntries(file, initial, texts(columns.map(({ name }) => name)))
    if (taxes) checkEntry(file, taxes, `the taxes of "${title}"`, taxValues)
    for (const condition of Object.values(taxes?.environments ?? {})) checkCondition(file, condition)
    // Every key column needs `protect`, whichever form it is in.
    const open = columns.find(({ key, protect }) => key && !protect)
    if (open) throw new CompanyMistake(`${file}.json: "${open.name}" needs "protect": the server gives out the keys.`)
    if (offers && !columns.some(({ name, object }) => name === offers && object))
      throw new CompanyMistake(`${file}.json: "${title}" offers "${offers}", which is no column of its own with an object.`)
    // Forms are counted from 1 in the files, so a column made of form 2 needs `forms[1]`. A column
    // that isn't made of lines falls back to form 1, which exists whenever this loop runs.
    const lost = columns.find((column) => !forms[(linesOf(column) ?? 1) - 1])
    if (lost) throw new CompanyMistake(`${file}.json: "${lost.name}" is made of form ${linesOf(lost)}, and there is none.`)
    // The first form has a number of rows, such as 20, or the rows themselves as lists of values.
    // Each later form has exactly two whole numbers, such as [1, 5]. The index decides below which
    // of the two tests counts.
    const isGiven = Number.isInteger(rows) || (Array.isArray(rows) && rows.every(Array.isArray))
    const isBetween = Array.isArray(rows) && rows.length === 2 && rows.every(Number.isInteger)
    if (index ? !isBetween : !isGiven)
      throw new CompanyMistake(
        `${file}.json: "rows" of "${title}" must be ${index ? 'two whole numbers' : 'a whole number, or lists of values'}.`,
      )
  }
  // This also refuses an object without forms, so the lines below can rely on `forms[0]`.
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
  // A quick filter without an expression is tested as if it compared its column with an empty
  // text. It belongs to the first form unless it names another; a form that doesn't exist has no
  // columns, so a condition that names a field fails.
  for (const { form = '1', expression, column = '' } of object.quickFilters ?? [])
    checkConditions(file, [expression ?? `${column} = ''`], forms[Number(form) - 1]?.columns ?? [])
  checkEntries(file, actions, actionValues)
  for (const { asks = [] } of actions) checkEntries(file, asks, columnValues)
  // Gathers everything that carries conditions in the shape of columns, so that `conditionsOf` can
  // read them all alike. The object's `where` goes in as `choices`, and an action adds its own
  // `refuse` and each column that it asks for.
  const ruled: Partial<Column>[] = [
    { choices: object.where },
    ...actions.flatMap(({ refuse, asks = [] }) => [{ refuse }, ...asks]),
    ...forms.flatMap(({ columns }) => columns),
  ]
  for (const condition of ruled.flatMap(conditionsOf)) checkCondition(file, condition)
}

/**
 * In `refuse` and `warn` the conditions are the keys, so only those are taken. A condition in both
 * appears once, and missing ones are filtered out.
 */
const conditionsOf = ({ refuse, warn, protectedIf = '', hiddenIf = '', choices = '' }: Partial<Column>): string[] =>
  [...Object.keys({ ...refuse, ...warn }), protectedIf, hiddenIf, choices].filter(Boolean)

function checkCondition(file: string, condition: string): void {
  try {
    // The result isn't used: reading is the test. The error is thrown again as a `CompanyMistake`,
    // so that the message names the file. Unlike `checkConditions`, this doesn't ask whether the
    // names in the condition are columns.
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
  // Search fields are looked up in the first form only, as are the fields in the conditions below.
  const lost = fields.find((field) => !names.includes(field))
  if (lost) throw new CompanyMistake(`${file}.json: the search has the field "${lost}", which is no column of the first form.`)
  // What an argument `finds` is a condition as well, so it is tested together with the expressions
  // of the filters.
  checkConditions(file, [...filters.map(({ expression }) => expression), ...args.map(({ finds }) => finds)], columns)
}

function checkChain(file: string, chain: InChain, columns: Column[]): void {
  checkEntry(file, chain, 'the chain', chainValues)
  const { follows, state, date, amount, details, overview = [] } = chain
  // Names that are left out are skipped. The column that the chain follows must also have an
  // object, since it leads to another record; for the others it is enough to exist.
  for (const name of [follows, state, date, amount, ...details, ...overview])
    if (name && !columns.some((column) => column.name === name && (name !== follows || column.object)))
      throw new CompanyMistake(
        `${file}.json: the chain names "${name}", which is no column of the first form${name === follows ? ' with an object' : ''}.`,
      )
}

function checkConditions(file: string, conditions: readonly string[], columns: Column[]): void {
  const names = columns.map(({ name }) => name)
  for (const condition of conditions) {
    const expression = readFilterExpression(condition)
    // The expression is a list of lists, flattened here because only the fields matter and not how
    // their parts are joined. One unknown field is enough to refuse it, and so is a text that
    // can't be read at all.
    if (!expression || expression.flat().some((one) => !names.includes(fieldOf(one))))
      throw new CompanyMistake(`${file}.json: "${condition}" is no condition on columns of its form.`)
  }
}
