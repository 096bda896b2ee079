import type { Asked } from '../answers.ts'
import type { BusinessObject } from '../businessObject.ts'
import type { Session } from '../visitors.ts'

/** One editor, one wizard, or one transaction. */
export const editorOf = (object: BusinessObject, { values }: Asked, { user }: Session): string =>
  [user.code, object.code, values.EDITOR_ID].join(' ')
