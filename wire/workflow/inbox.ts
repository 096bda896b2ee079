import { elementOf, textsOf, writeData, writeXml } from '../../kit/texts/xml.ts'
import { findAction, predefinedRemarks, writeProcess } from '../details/processDetails.ts'
import type { Exchange } from '../exchange.ts'
import { emptyList, readListXml, writeListXml } from '../xmlReply.ts'

/** What becomes of a record that waits for a signature: signed, rejected, or only acknowledged. */
const signStatuses = ['S', 'R', 'K'] as const
export type SignStatus = (typeof signStatuses)[number]

const fields = ['obj_name', 'ref_ser', 'ref_id', 'line_no', 'create_date', 'image', 'title', 'text'] as const

/** A record that waits for the user's signature. Series, id and line together name it; its object may have no name. */
export interface WorkflowEntry extends Record<(typeof fields)[number], string> {
  /** What the user may do with it, each with the remarks that he can choose from. */
  actions: Partial<Record<SignStatus, string[]>>
}

export const readInbox = (text: string): WorkflowEntry[] =>
  readListXml(text, 'entry').map((entry) => ({ ...textsOf(entry, fields), actions: readActions(entry) }))

/** An entry without a process may be signed and rejected. */
function readActions(entry: Element): WorkflowEntry['actions'] {
  const process = elementOf(entry, 'PROCESS_DET')
  if (!process) return { S: [], R: [] }
  const nodes = signStatuses.map((status) => [status, findAction(status, process)] as const)
  return Object.fromEntries(nodes.flatMap(([status, node]) => (node ? [[status, predefinedRemarks(node)]] : [])))
}

/** The list as the server sends it, and as the phone keeps it. */
export const writeInbox = (entries: readonly WorkflowEntry[]): string => writeListXml(entries.map(writeEntry))

const writeEntry = (entry: WorkflowEntry): string =>
  writeXml('entry', fields.map((name) => writeXml(name, writeData(entry[name]))).join('') + writeProcess(entry.actions))

export const inbox: Exchange<object, WorkflowEntry[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/WebWXPSignAjaxDataServlet',
  parameters: (_, { application }) => ({
    ROLES: '',
    ACTION: 'TABLE',
    SIGNSTATUS: 'U',
    dummyInt: String(Math.random()),
    APPL_NAME: application,
  }),
  read: readInbox,
  nothing: emptyList,
}
