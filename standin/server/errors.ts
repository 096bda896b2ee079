import { writeData, writeXml } from '../../kit/texts/xml.ts'
import { exceptionMarker } from '../../wire/refusal.ts'

const list = (errors: string): string => writeXml('Root', writeXml('Errors', errors))
const texts = (message: string, description: string): string =>
  writeXml('message', writeData(message)) + writeXml('description', writeData(description))

/** One error of a list; "field", "form" and "domID" say where it is. */
export interface NamedError extends Partial<Record<'field' | 'form' | 'domID', string>> {
  /** "E" stops the work, "W" may be confirmed. */
  type: 'E' | 'W'
  description: string
}

/** The list alone: rows may follow it. */
export const writeErrors = (errors: readonly NamedError[]): string =>
  writeXml(
    'Errors',
    errors
      .map((error) => writeXml('error', { error: 'VTCHK1', message: 'Not possible', time: '', alarm: '', redirect: '', ...error }))
      .join(''),
  )

/** The server's ways to say no, word for word as a real one writes them. */
export const errorReply = {
  /** Of type "X": shown by whoever reads the reply. */
  shown: (description: string): string => list(writeXml('error', texts('Server message', description), { id: 'VTMSG1', type: 'X' })),
  named: (type: 'E' | 'W', description: string, place?: Pick<NamedError, 'field' | 'domID'>): string =>
    writeXml('Root', writeErrors([{ type, description, ...place }])),
  sessionOver: (): string => list(writeXml('error', texts('Session Expired', 'Session Expired'), { id: 'VTSESS', type: 'E' })),
  invalidAccess: (): string => list(writeXml('error', texts('Access', 'INVALID_ACCESS'), { id: 'VTSESS', type: 'E' })),
  brokenData: (): string => '<Root><Errors><Error id="VTDATA" type="E"/></Errors></Root>',
  exception: (): string => `${exceptionMarker}java.lang.NullPointerException</Exception>`,
  page: (): string => '<!DOCTYPE html>\n<html><head><title>502 Bad Gateway</title></head><body><h1>502 Bad Gateway</h1></body></html>',
}
