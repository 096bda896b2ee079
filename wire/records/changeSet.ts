import { writeXml } from '../../kit/texts/xml.ts'

/** What the server must know about a change before it reads the rows that come with it. */
interface ChangeSetHeader {
  objName: string
  /** "1" a page of its own; "2" a row that is edited within a feed. */
  pageContext: string
  /** The number of the form. */
  objContext: string
  /** "A" add, "E" edit, "V" view. */
  editFlag: string
  /** The field whose change is sent. */
  focusedColumn: string
  elementName: string
  /** Key of the record, or of the row. */
  keyValue: string
  taxKeyValue: string
  saveLevel: string
  /** "true" when the user has confirmed a warning and the same request goes out again. */
  forcedSave: string
  taxInFocus: string
  forcedconfirm?: string
  isSaveNConitinue?: string
  /** "ADD" or "EDIT", for actions that the user fills in. */
  action?: string
}

const usual = {
  pageContext: '1',
  objContext: '1',
  editFlag: 'A',
  focusedColumn: '',
  elementName: '',
  keyValue: '',
  taxKeyValue: '',
  saveLevel: '0',
  forcedSave: 'false',
  taxInFocus: 'false',
}

/** The server reads them in this order. */
const order = [
  ...(['objName', ...(Object.keys(usual) as (keyof typeof usual)[])] as const),
  ...(['forcedconfirm', 'isSaveNConitinue', 'action'] as const),
]

/** An element that is given as undefined is left out. */
export function writeChangeSetHeader(given: Partial<ChangeSetHeader> & Pick<ChangeSetHeader, 'objName'>): string {
  const header: Partial<ChangeSetHeader> = { ...usual, ...given }
  return writeXml('header', Object.fromEntries(order.flatMap((name) => (header[name] === undefined ? [] : [[name, header[name]]]))))
}

/** The header, and the rows of the form that it speaks of. */
export const ChangeSetEnvelope = (header: string, details = ''): string =>
  `<?xml version='1.0' encoding='utf-8'?>${writeXml('Root', header + details)}`
