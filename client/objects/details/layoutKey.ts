import { session } from '../../core/session.ts'
import { connectionKey } from '../../core/storage/connectionKey.ts'

/** Where the layout of a form is kept. */
export const layoutKey = (object: string, form: string | number, tabType: string): string =>
  connectionKey(`${object}_${form}_${tabType}_${session.user.userID}`)

/** Where the criteria of a report are kept. */
export const criteriaKey = (report: string): string => connectionKey(`${report}_${session.user.userID}_XSD_METADATA`)

/** Where the layout of the tax rows is kept, which all objects share. */
export const taxLayoutKey = (): string => connectionKey(`taxtran11_T_${session.user.userID}`)

/** Where an object's forms and buttons are kept. */
export const formsKey = (object: string): string => connectionKey(`${object}_OBJ_FORMS_DET_N_BUTTON_INFO_${session.user.userID}`)

/** Where it is kept which fields of an object the server wants to hear of. */
export const itemChangeKey = (object: string): string => connectionKey(`${object}_OBJ_ITEMCHANGE_DET_${session.user.userID}`)
