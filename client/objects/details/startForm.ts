import { ofUser } from '../../../kit/ofUser.ts'
import type { ObjDetails } from './ObjDetails.ts'

const formNumber = (text: string): number => Math.max(Number.parseInt(text, 10) || 0, 0)

/** The objects of which a record has been saved: the next new one may begin at another form. */
const redirected = ofUser(() => new Set<string>())

/** After a save: the next new record of the object begins at its `redirectForm`, if it has one. */
export const redirectNext = ({ name }: ObjDetails): unknown => redirected().add(name)

/** The form at which a record begins. To ask for that of a new one ends the redirection. */
export function getStartForm({ name, object }: ObjDetails, isNew: boolean): number {
  const isRedirected = isNew && redirected().delete(name)
  return (isRedirected && formNumber(object.redirectForm)) || formNumber(object.startForm) || 1
}
