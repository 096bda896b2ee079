import { queryText } from '../../kit/requests/queryText.ts'
import type { Exchange } from '../exchange.ts'

/** What the layout says of each kind of element, an attribute a value; empty where it says nothing. */
export const layoutAttributes = {
  /** An input field, in the order in which the form shows them. */
  ColumnObject: [
    /** The field's element in a record, and the last part of its id. */
    'name',
    /** "decimal", "java.util.Date", "java.sql.Timestamp"; anything else is text. */
    'type',
    /** How many decimals a number has. */
    'precision',
    /**
     * What the text stands for, in brackets; any other word changes nothing.
     *
     * - numbers: "[number]", "[percentage]", "[discount]" ("10+5", unless the type is a number), "[rating,5]", "[rating,10]"
     * - dates and times: "[shortdate]", "[datetime]", "[time]", "[daterange]" ("05-Jan-2027..09-Jan-2027")
     * - yes or no: "[yes/no]" is kept as "true" or "false", "[toggle]" and "[On/Off]" as "Y" or "N"
     * - what can be called, written to or opened: "[phone]", "[email]", "[weburl]"
     * - choices: "[multiInput]" for several values, joined by ","; "[sundry_type]" has options of its own; "[order_status]" is only read
     * - tags, each with its kind: "[textwithclass]", "[insignia-field]" (`formats/tags/tagValue.ts`)
     * - answers to a question: "[answers]", "[answers,1]" where several are correct (`answerOptions.ts`)
     * - a small table: "[rows]" (`customRows.ts`)
     * - files: "[photo]" and "[upload]" have names, "[camera]" shows the documents of the record
     * - maps: "[Map]" and "[xmltype]" for a place, "[bipolarMap]" for a route, "[WHMap]" for a picker's way through the warehouse
     * - health: "[healthrecord]" for measurements, "[prescription]" and "[prescription_data]" for medicines
     */
    'format',
    /** The longest text that the field takes. */
    'length',
    /** "32766": can never be edited. */
    'protect',
    /** "0": the field is there and not seen. */
    'visible',
    /** "1": can't stay empty. */
    'required',
    /** "lines" for a text of several lines, "radio" for buttons in place of a list, "scan" for a field that is scanned, "argtype" for the sites of a report. */
    'editStyle',
    /** Of a list whose values aren't in the layout: the data model or scope data that has them. */
    'source',
    /** What a new record has in it. */
    'initial',
    /** Of a field that takes several values: the object that they come from. */
    'multiValue',
    /** Of a field that takes several values: "upper" or "lower" for the letters in which they are shown, and new ones kept. */
    'textCase',
  ],
  /** A text of the form. The label of a column is called like it, with "_t" at the end. */
  TextObject: ['name', 'text', 'width', 'visible'],
  /** Every column of the rows. "key" is "yes" for a key column; "values" are what can be chosen. */
  table_column: ['name', 'values', 'key'],
  /** A box that gathers fields under a caption and can be closed. */
  GroupBox: ['name', 'text'],
  /** Its fields: "name" is the box, "columns" their names, joined by ",". */
  group: ['name', 'columns'],
} as const

type Kind = keyof typeof layoutAttributes
export type LayoutElement<Of extends Kind> = Record<(typeof layoutAttributes)[Of][number], string>
/** The layout of a form: its elements by kind, each list in the order of the form. */
export type FormMetadata = { [Of in Kind]: LayoutElement<Of>[] }

const elementEnd = '~ELEMSEP~'
const kindEnd = '~OBJSEP~'
const optionEnd = '~OPTSEP~'
const valueEnd = '~OPTVALSEP~'
const kinds = Object.keys(layoutAttributes) as Kind[]
const kindsByName = new Map(kinds.map((kind) => [kind.toLowerCase(), kind]))

/** A long form has thousands of values, and few that were encoded. */
const decode = (value: string): string =>
  value.includes('%') ? (new URLSearchParams(`_=${value}`).get('_') ?? '') : value.replaceAll('+', ' ')

function readElement<Of extends Kind>(kind: Of, text: string | undefined): LayoutElement<Of> {
  if (!text) throw new Error(`A ${kind} without attributes.`)
  const element = Object.fromEntries(layoutAttributes[kind].map((name) => [name, ''])) as Record<string, string>
  for (const attribute of text.split('&')) {
    const name = attribute.split('=', 1)[0]!
    if (name in element) element[name] = decode(attribute.slice(name.length + 1))
  }
  return element as LayoutElement<Of>
}

/** All of a layout or nothing: a form with half of its fields would lose what the others hold. */
export function parseTokenizedString(text: string): FormMetadata {
  const metadata: FormMetadata = { ColumnObject: [], TextObject: [], table_column: [], GroupBox: [], group: [] }
  for (const element of text.split(elementEnd)) {
    const [name = '', attributes] = element.split(kindEnd)
    const kind = kindsByName.get(name.trim().toLowerCase())
    if (kind) (metadata[kind] as LayoutElement<Kind>[]).push(readElement(kind, attributes))
  }
  return metadata
}

/** Each element is its kind and its attributes as a query text. */
export const writeMetadata = (metadata: { [Of in Kind]?: Partial<LayoutElement<Of>>[] }): string =>
  kinds.flatMap((kind) => (metadata[kind] ?? []).map((element) => `${kind}${kindEnd}${queryText(element)}`)).join(elementEnd)

/** What can be chosen in a column, in its order. Two options may have the same words. What the server has filled up with blanks is without them. */
export type Options = readonly (readonly [shown: string, kept: string])[]

export const readOptions = (values: string): Options =>
  values
    .split(optionEnd)
    .filter(Boolean)
    .map((option) => {
      const [shown = '', kept = ''] = option.split(valueEnd)
      return [shown.trim(), kept.trim()]
    })

export const writeOptions = (options: Options): string => options.map((option) => option.join(valueEnd)).join(optionEnd)

export interface MetadataRequest {
  object: string
  form: string
  formName?: string
  /** "F" free form, "T" table, "C" cards. */
  tabType: string
  editor: 'transaction' | 'process' | 'wizard'
}

export const formMetadata: Exchange<MetadataRequest, FormMetadata> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/RIAWizardHandlerServlet',
  parameters: ({ object, form, formName, tabType, editor }, { profile, common, interface: callerInterface }) => ({
    OBJ_NAME: object,
    ACTION: 'OBJ_METADATA',
    FORM_NO: form,
    PROFILEID: profile,
    FORM_NAME: formName,
    ...common,
    TAB_TYPE: tabType,
    EDITOR: (callerInterface === 'MOBILE' ? 'Mob' : 'Web') + (editor === 'transaction' ? 'Editor' : 'Wizard'),
    dummyInt: String(Math.random()),
  }),
  read(text) {
    if (!text.includes(elementEnd)) throw new Error('No layout of a form.')
    return parseTokenizedString(text.trim())
  },
}
