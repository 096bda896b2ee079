import { writeData, writeXml } from '../../kit/texts/xml.ts'

const description = (text: string): string => writeXml('description', text)

/** What has been entered into the criteria of a search, for lookups that depend on it: a record of form 1, in the envelope in which servers read records. */
export function writeCriteriaXml(object: string, values: Readonly<Record<string, string>>): string {
  const attribute = writeXml('attribute', '', { selected: 'Y', updateFlag: 'A', status: 'N', pkNames: '' })
  const fields = Object.entries(values).map(([name, value]) => writeXml(name.toLowerCase(), writeData(value)))
  const row = { objContext: '1', objName: object, domID: '1', dbID: '', selected: 'Y' }
  const detail = writeXml('Detail1', attribute + fields.join(''), row, { end: ' >' })
  const header = writeXml('Header0', description('Header0 members') + detail)
  const group = writeXml('group0', description('Group0 description') + header)
  return `<?xml version='1.0' encoding='UTF-8'?>${writeXml('DocumentRoot', description('Datawindow Root') + group)}`
}
