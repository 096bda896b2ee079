import { byName } from '../../kit/texts/byName.ts'
import { elementsOf, textsOf, writeData, writeXml } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { readListXml } from '../xmlReply.ts'

/** One of the records that belong together, such as an order, its shipment and its invoice. Only object and id together name one. */
export interface LinkedRecord {
  object: string
  /** The values of its key fields, ":" between them. */
  id: string
  /** Their names, ":" between them. */
  keyNames: string
  /** What such a record is called: "Invoice". */
  title: string
  /** Field -> text. */
  data: Readonly<Record<string, string>>
}

interface LinkedRecords {
  /** All of them as the server draws them, in markup that calls functions of the page. */
  html: string
  records: LinkedRecord[]
}

/** The chain of records to which one belongs; nothing where it stands alone: servers say "Failure" then, or send nothing. */
export const linkedRecords: Exchange<Pick<LinkedRecord, 'object' | 'id'>, LinkedRecords | undefined> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/TransLinkDataServlet',
  parameters: ({ object, id }) => ({ OBJNAME: object, REFSER: '', REFID: id, dummyInt: String(Math.random()) }),
  read(text) {
    const [chain] = text.trim() === 'Failure' ? [] : readListXml(text, 'html')
    if (!chain) return undefined
    const root = chain.ownerDocument.documentElement
    const rows = elementsOf(root, 'Detail1')
    const records = elementsOf(root, 'actions_data').map((element) => {
      const about = textsOf(element, ['obj_name', 'ref_id', 'pk_field_names', 'obj_title'])
      const { obj_name: object, ref_id: id, pk_field_names: keyNames, obj_title: title } = about
      const row = rows.find((one) => one.getAttribute('objName')?.trim() === object && one.getAttribute('dbID')?.trim() === id)
      return { object, id, keyNames, title, data: readData(row) }
    })
    return { html: chain.textContent ?? '', records }
  },
}

function readData(row?: Element): Record<string, string> {
  const fields = [...(row?.children ?? [])].filter(({ nodeName }) => nodeName !== 'attribute')
  return byName(Object.fromEntries(fields.map((field) => [field.nodeName, field.textContent ?? ''])))
}

export const writeLinkedRecords = ({ html, records }: LinkedRecords): string =>
  writeXml(
    'Reply',
    writeXml('html', writeData(html)) +
      records
        .map(({ object, id, keyNames, title, data }) => {
          const named = { obj_name: object, ref_id: id, pk_field_names: keyNames, obj_title: title }
          return writeXml('actions_data', named) + writeXml('Detail1', { ...data }, { objName: object, dbID: id })
        })
        .join(''),
  )
