import { readXml, writeXml } from '../../kit/texts/xml.ts'
import type { FormMetadata, LayoutElement } from '../details/formMetadata.ts'
import type { Exchange } from '../exchange.ts'

/** What a report says of one of its arguments: the same as the layout of a form says of a field, in words of its own. */
const attributes = {
  name: 'name',
  argType: 'type',
  displayType: 'editStyle',
  textBoxStyle: 'format',
  length: 'length',
  precision: 'precision',
  required: 'required',
  protect: 'protect',
  visible: 'visible',
  initial: 'initial',
  source: 'source',
  multiValue: 'multiValue',
} as const satisfies Record<string, keyof LayoutElement<'ColumnObject'>>

/** An argument as a report describes it; "values" are what can be chosen, written as in a layout. */
type ReportArgument = Partial<Record<keyof typeof attributes | 'label' | 'values', string>>

const isNamed =
  (name: string) =>
  ({ nodeName }: Element): boolean =>
    nodeName.toLowerCase() === name

/** Nothing where the text is no description of a report. */
export function getXsdArguments(xsd: string): Element[] | undefined {
  const root = readXml(xsd)
  const list = root && isNamed('xs:schema')(root) ? [...root.children].find(isNamed('arguments')) : undefined
  return list && [...list.children]
}

/** The arguments as the form in which their user says what a report is about. */
function readCriteria(xsd: string): FormMetadata {
  const all = getXsdArguments(xsd)
  if (!all) throw new Error('No arguments of a report.')
  const said = (argument: Element, name: string): string => argument.getAttribute(name) ?? ''
  const toColumn = (argument: Element): LayoutElement<'ColumnObject'> => {
    const values = Object.entries(attributes).map(([name, column]) => [column, said(argument, name)])
    return { textCase: '', ...Object.fromEntries(values) }
  }
  return {
    ColumnObject: all.map(toColumn),
    TextObject: all.map((one) => ({ name: `${said(one, 'name')}_t`, text: said(one, 'label'), width: '', visible: '' })),
    table_column: all.map((one) => ({ name: said(one, 'name'), values: said(one, 'values'), key: '' })),
    GroupBox: [],
    group: [],
  }
}

export const writeCriteriaDescription = (all: readonly ReportArgument[]): string =>
  writeXml('xs:schema', writeXml('arguments', all.map((one) => writeXml('argument', '', one as Record<string, string>)).join('')), {
    'xmlns:xs': 'http://www.w3.org/2001/XMLSchema',
  })

export const reportCriteria: Exchange<{ object: string }, FormMetadata> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/WebWXPRequestHandlerServlet',
  parameters: ({ object }, { profile }) => ({
    OBJ_NAME: object,
    ACTION: 'XSD_METADATA',
    PROFILEID: profile,
    dummyInt: String(Math.random()),
  }),
  read: readCriteria,
}
