import { queryText } from '../../kit/requests/queryText.ts'

interface TemplateRequest {
  object: string
  userCode: string
  /** The object context of the action that asks for it. */
  context: string
  /** Of all records, joined by ",", the values of each followed by ":". */
  keyNames: string
  keys: string
}

/** The server's page with a file to enter records in, made after others of the same object; below its address. */
export const templatePath = ({ object, userCode, context, keyNames, keys }: TemplateRequest): string =>
  `/vetra/webwxp/jsp/ZynDownloadTemplate.jsp?${queryText({
    objName: object,
    userId: userCode,
    OBJ_CONTEXT: context,
    PAGE_CONTEXT: '1',
    pkNames: keyNames.replace(/[:,]+$/, ''),
    pkValues: keys,
  })}`
