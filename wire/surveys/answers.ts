import { elementOf, elementsOf, readXml, writeData, writeXml } from '../../kit/texts/xml.ts'
import { isRow } from '../records/detailXml.ts'
import { writeRecordDocument } from '../records/recordDocument.ts'

/** The name of a column and what was answered there. Several boxes have the same name. */
export type Answer = readonly [column: string, value: string]

/** The answers of a survey. */
export interface Answers {
  /** What the survey is about, context by context; the first is number 1. */
  contexts: readonly (readonly Answer[])[]
  rows: readonly AnswerRow[]
}

export interface AnswerRow {
  form: number
  domID: string
  fields: readonly Answer[]
}

/** The server takes values apart with the counterpart of this old function, not as addresses are written. */
const writeFields = (fields: readonly Answer[]): string => fields.map(([name, value]) => writeXml(name, writeData(escape(value)))).join('')

const attribute = { new: { status: 'N', updateFlag: 'A' }, known: { status: 'O', updateFlag: 'E' } }

export function writeAnswers({ contexts, rows }: Answers, object: string, kind: keyof typeof attribute = 'new'): string {
  const writeContext = (fields: readonly Answer[], index: number): string =>
    writeXml('context', writeFields(fields), { id: String(index + 1) }, { quote: "'" })
  const writeRow = ({ form, domID, fields }: AnswerRow): string => {
    const state = writeXml('attribute', '', { pkNames: '', ...attribute[kind], selected: 'Y' }, { quote: "'" })
    const about = { id: '2', dbID: '', domID, objName: object, objContext: String(form) }
    return writeXml(`Detail${form}`, state + writeFields(fields), about, { quote: "'" })
  }
  const about = contexts.length ? writeXml('scope_context', contexts.map(writeContext).join('')) : ''
  return writeRecordDocument(`${notForced}${about}${rows.map(writeRow).join('')}`)
}

const notForced = '<forcedSave>false</forcedSave>'
/** The same answers, once their user has confirmed what the server warns of. */
export const confirmed = (answers: string): string => answers.replace(notForced, '<forcedSave>true</forcedSave>')

const readFields = (element: Element): Answer[] =>
  [...element.children].flatMap(({ nodeName, textContent }) => (nodeName === 'attribute' ? [] : [[nodeName, unescape(textContent ?? '')]]))

export function readAnswers(text: string): Answers {
  const root = readXml(text)
  const header = elementOf(root, 'Header0')
  if (!root || !header) throw new Error('No answers.')
  return {
    contexts: elementsOf(root, 'context').map(readFields),
    rows: [...header.children].filter(isRow).map((row) => ({
      form: Number(row.nodeName.slice('Detail'.length)),
      domID: row.getAttribute('domID') ?? '',
      fields: readFields(row),
    })),
  }
}
