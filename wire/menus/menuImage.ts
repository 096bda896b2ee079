import { queryText } from '../../kit/requests/queryText.ts'

/** What a picture stands for, as the server looks for it. */
export interface MenuImage {
  /** The value that the server knows the picture by: a code, or the name of a link. */
  name: string
  /** The menu's object, and the one that the value belongs to. */
  object?: string
  objectName?: string
  /** In words; the server may draw its initials. */
  alternative?: string
  isOval?: boolean
  /** Which of the pictures that the server has for it: "Icon". */
  docAttachType?: string
}

/** Below the server's address. */
export const menuImagePath = ({ name, object = '', objectName = '', alternative, isOval, docAttachType }: MenuImage): string =>
  `/vetra/CustomMenuImageServlet?${queryText({
    fldValue: name,
    object,
    objName: objectName,
    ALT_FLD_VALUE: alternative,
    isOval: isOval === undefined ? undefined : String(isOval),
    docAttachType,
  })}`
