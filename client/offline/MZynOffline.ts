/** The rows of a transaction that is being entered without a network: row id -> its XML, in the order in which they came. */
export class MZynOffline {
  readonly rows = new Map<string, string>()
  /** "<scope object>_<field>" -> JSON. */
  readonly scopeData = new Map<string, string>()

  constructor(readonly object: string) {}

  /** Puts the rows of a form in, each in the place of what it had before. */
  insertRowDataOffline(_rowDataXML: string): void {
    throw new Error('insertRowDataOffline is not there yet')
  }
  remove(_rowId: string): void {
    throw new Error('remove is not there yet')
  }
  /** The rows of one form, of a sub-form those of one parent key; without a form all of them. */
  xml(_form?: number, _parent?: string): string {
    throw new Error('xml is not there yet')
  }
  dropForm(_form: number): void {
    throw new Error('dropForm is not there yet')
  }
  /** Field name -> value, of the first form. */
  getOfflineFormDataMap(): Map<string, string> | undefined {
    throw new Error('getOfflineFormDataMap is not there yet')
  }
}
