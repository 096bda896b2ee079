import { endingWith } from '../../../kit/endingWith.ts'
import { busy } from '../../../kit/popups/busy.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { type AssociationObject, objectLink, transactionDetails } from '../../../wire/fieldForce/associations.ts'
import { askServer } from '../../host/askServer.ts'
import { invokeDashboardLink } from '../../host/invokeDashboardLink.ts'
import { tellFailure, tellUser } from '../../host/messages.ts'
import { putVetraHost } from '../window.ts'
import type { Association } from './Association.ts'

/** Some servers call an object "w_sales_order". */
export const objectName = ({ obj_name }: AssociationObject): string => obj_name.toLowerCase().replace(/^w_/, '')

/** Links a record by its key, whether it was chosen or has just been booked. `changed` hears when it stands in the list. */
export async function linkTransaction(
  association: Association,
  object: AssociationObject,
  tranId: string,
  changed: () => void,
): Promise<void> {
  const { docId, docType } = association.content
  const { ref_ser: refSer, table_name: tableName, trand_id_col } = object
  const wanted = {
    docId,
    docType,
    refSer,
    requestKey: `ASSOCIATE_TRANSACTION:${refSer}`,
    tableName,
    idColumn: trand_id_col.toUpperCase(),
    tranId,
  }
  const answer = await busy('Loading...', (until) => askServer(transactionDetails, wanted, until), endingWith(association.until))
  // Its user may have gone on to another object.
  if (association.until.aborted || association.assocObject !== object) return
  if (answer.kind === 'failed') return tellFailure({ ...answer, message: `${tranId} couldn’t be linked. ${answer.message}` })
  if (association.link(answer.reply)) changed()
  else await tellUser(`${tranId} is linked already.`)
}

/** The client opens the form of a new record, which begins with what the document says, and tells the key once it is booked. */
export async function addTransaction(association: Association, object: AssociationObject): Promise<void> {
  const { extractedData, docId, docName, docType } = association.content
  const name = objectName(object)
  const answer = await busy(
    'Loading...',
    (until) => askServer(objectLink, { linkName: 'file_assoc', objName: name }, until),
    endingWith(association.until),
  )
  if (association.until.aborted || association.assocObject !== object) return
  if (answer.kind === 'failed') return tellFailure(answer)
  association.forgetNew()
  association.forgetNew = putVetraHost({
    addNewTranfeed(tranId) {
      association.forgetNew()
      association.booked$.next(tranId)
    },
  })
  invokeDashboardLink(answer.reply, { ...readObject(extractedData), '@fromHost': 'true', docId, docName, docType }, name)
}
