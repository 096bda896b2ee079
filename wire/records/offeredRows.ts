import type { Exchange } from '../exchange.ts'
import { readMessages } from '../messages.ts'
import { saysSomething } from '../xmlReply.ts'
import { type DetailRow, readOneForm, readRows } from './detailXml.ts'
import { type EditedForm, recordData } from './recordData.ts'

interface OfferedRows extends EditedForm {
  /** The row to which they will belong, the header where there is no other: its fields as parameters, and the row itself. */
  fields: string
  parent: string
}

/** The rows from which the user of a form may choose; none where the server has nothing to offer. */
export const offeredRows: Exchange<OfferedRows, readonly DetailRow[]> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/ZynEditorHandlerServlet',
  body: 'form',
  parameters: ({ fields, parent, ...form }, caller) => ({
    ...Object.fromEntries(new URLSearchParams(fields)),
    ...recordData.parameters({ ...form, mode: 'A', domID: '1' }, caller),
    pageContext: '2',
    PG_CTX: '2',
    DETAIL_XML: parent,
  }),
  read(text) {
    const root = readRows(text)
    const rows = root ? readOneForm(root) : []
    if (!root || (!rows.length && saysSomething(root))) throw new Error('No rows to choose from.')
    return rows
  },
  errors: readMessages,
}
