import { writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { isMarkup } from '../refusal.ts'

/** A part of what the server tells about a record that waits for a signature. */
export interface Section extends Record<'obj_name' | 'ref_ser' | 'ref_id' | 'line_no' | 'create_date', string> {
  /** The element on whose content the server decides by this name. */
  div: string
  event: string
}

/** The server looks for the start tag letter by letter. */
const start = `<?xml version="1.0"?><Root><Detail1  objContext = '1' domID='1' >`

function writeRequest({ obj_name, ref_ser, ref_id, line_no, create_date, div }: Section, emp_code: string): string {
  const values = { obj_name, ref_ser, ref_id, line_no, create_date, emp_code, div_id: div }
  const fields = Object.entries(values).map(([name, value]) => writeXml(name, writeData(value)))
  return `${start}${fields.join('')}</Detail1></Root>`
}

/** The reply is markup, or nothing where there is nothing to tell. */
export const section: Exchange<Section, string> = {
  needs: 'proof',
  method: 'POST',
  path: '/vetra/WEBWXPRIAWrkflwHandlerServlet',
  body: 'none',
  parameters: (asked, { userCode }) => {
    const request = writeRequest(asked, userCode)
    return {
      ACTION: 'GETWORKFLOWDATA',
      OBJ_NAME: asked.obj_name,
      TRANS_DOM: request,
      DETAIL_DOM: request,
      DOM_ID: '1',
      DIV_ID: asked.div,
      EVENT_CODE: asked.event,
      dummyInt: String(Math.random()),
    }
  },
  read: (text) => text.trim(),
  isReply: isMarkup,
}
