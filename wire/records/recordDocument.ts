import { writeXml } from '../../kit/texts/xml.ts'

/** The rows of one form as wizards send them, each element with what it is called at its head. */
export function writeRecordDocument(details: string): string {
  const frame = (name: string, description: string, inside: string): string => writeXml(name, writeXml('description', description) + inside)
  const header = frame('Header0', 'Header0 members', details)
  return `<?xml version='1.0' encoding='UTF-8'?>${frame('DocumentRoot', 'Datawindow Root', frame('group0', 'Group0 description', header))}`
}
