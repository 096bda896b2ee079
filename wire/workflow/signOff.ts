import { elementOf, readXml, writeData, writeText, writeXml } from '../../kit/texts/xml.ts'
import type { Change } from '../exchange.ts'
import { isPlainYes } from '../yesOrNo.ts'
import type { SignStatus, WorkflowEntry } from './inbox.ts'

/** One signature. */
export interface Signature {
  entry: WorkflowEntry
  status: SignStatus
  remark: string
  /** The one that he has chosen among those of the process. */
  predefined?: string
  /** What he has changed in the sections about the record: name -> value. */
  changes: Record<string, string>
  /** He has read what the server warns of, and signs all the same. */
  isForced?: boolean
}

/** The answer to a signature that counts. */
export const signed = 'Success'
export const writeSigned = (answer: string): string => writeXml('Root', writeXml('Detail', writeText(answer)))

const actionCodes: Record<SignStatus, string> = { S: '1', R: '2', K: '6' }

function writeSignature({ entry, status, remark, predefined }: Signature): string {
  const { obj_name, ref_ser, ref_id, line_no } = entry
  const plain = (values: Record<string, string>): string =>
    Object.entries(values)
      .map(([name, value]) => writeXml(name, writeText(value)))
      .join('')
  const details = [
    plain({ obj_name, ref_ser, ref_id, line_no, user_id: '' }),
    writeXml('Remarks', writeData(remark)),
    plain({ status, site_code: '' }),
    predefined ? writeXml('PreDefRemark', writeData(predefined)) : '',
  ]
  return writeXml('Root', writeXml('Detail', details.join('')))
}

export const signOff: Change<Signature, string | undefined> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  path: '/vetra/WebWXPRSUpdateSign',
  // A long remark would be cut off in an address.
  body: 'where long',
  parameters: (signature) => {
    const { entry, status, changes, isForced } = signature
    return {
      XML_STRING: writeSignature(signature),
      TRANS_DOM: writeXml('Root', writeXml('Detail1', changes)),
      ACTION_CODE: actionCodes[status],
      OBJ_NAME: entry.obj_name,
      REF_SER: entry.ref_ser,
      REF_ID: entry.ref_id,
      LINE_NO: entry.line_no,
      forcedSave: isForced ? 'true' : undefined,
      dummyInt: String(Math.random()),
    }
  },
  /** `signed`, or the server's own words, which may be missing; nothing after another yes. */
  read(text) {
    const says = elementOf(readXml(text), 'Detail')?.textContent?.trim()
    if (says !== signed && isPlainYes(text)) return undefined
    if (says === undefined) throw new Error('No answer to a signature.')
    return says
  },
}
