import type { Asked } from '../answers.ts'
import { findObject } from '../businessData.ts'
import type { BusinessObject } from '../businessObject.ts'
import { errorReply } from '../errors.ts'
import type { Session } from '../visitors.ts'

/** The reply about the object that the request names, most of them as "OBJ_NAME". */
export const about =
  (write: (object: BusinessObject, asked: Asked, session: Session) => string, name = 'OBJ_NAME') =>
  (asked: Asked, session: Session): string => {
    const object = findObject(asked.values[name])
    return object ? write(object, asked, session) : errorReply.named('E', `There is no object "${asked.values[name]}".`)
  }
