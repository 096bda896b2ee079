import type { ActionInfoBean } from '../../wire/ActionInfoBean.ts'
import type { FormDetails } from '../../wire/formDetails.ts'
import type { LinkActionInfoBean } from '../../wire/LinkActionInfoBean.ts'
import type { ObjectDetailsReply } from '../../wire/objectDetails.ts'

/** What the server says about an object: one record for each, filled when its details have been read. */
export class ObjDetails {
  static getObjDetails(_name: string): ObjDetails {
    throw new Error('ObjDetails is not there yet')
  }
  constructor(readonly name: string) {}
  /** The values of the whole object: rights, reference series, the feed's form. */
  get object(): ObjectDetailsReply['object'] {
    throw new Error('ObjDetails is not there yet')
  }
  getFormDetails(_form: string | number): FormDetails | undefined {
    throw new Error('ObjDetails is not there yet')
  }
  getActionInfoBeans(_form: string | number): readonly ActionInfoBean[] {
    throw new Error('ObjDetails is not there yet')
  }
  getLinkActionInfoBeans(_form: string | number): readonly LinkActionInfoBean[] {
    throw new Error('ObjDetails is not there yet')
  }
}
