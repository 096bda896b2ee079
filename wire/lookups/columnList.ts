import { readXml } from '../../kit/texts/xml.ts'

/** What a column can hold, for lists of several values: the words that are shown ("S03 - Oslo") -> the value that is kept ("Oslo - S03"). */
export function readColumnList(reply: string): Map<string, string> {
  const root = readXml(reply)
  const details = root?.nodeName === 'DOCUMENTROOT' ? root.querySelectorAll(':scope > GROUP0 > HEADER0 > DETAIL') : []
  return new Map(
    [...details].flatMap(({ children }) => {
      const [code, description] = [...children].map(({ textContent }) => textContent?.trim() ?? '')
      return code && description ? [[`${code} - ${description}`, `${description} - ${code}`] as const] : []
    }),
  )
}
