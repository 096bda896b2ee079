import type { WallToWallPanel } from '../../core/frame/WallToWallPanel.ts'
import type { MenuEntry } from '../../core/screens.ts'
import type { ObjDetails } from '../details/ObjDetails.ts'

/** A record that something can be done with: the row of a list, or what an editor holds. */
export interface ActedRecord {
  /** The values of its key fields, each followed by ":". */
  readonly key: string
  /** Their names, each followed by ":". */
  readonly keyNames: string
  /** Field -> text, with the extra entries that page scripts and actions read. */
  readonly data: Readonly<Record<string, string>>
}

/** Records of one object, and where their user stands. */
export interface Acted<Of extends ActedRecord = ActedRecord> {
  /** The menu entry by which the user has opened the object: several entries may lead to it. */
  readonly entry: MenuEntry
  readonly details: ObjDetails
  readonly records: readonly Of[]
  /** The data of a record as its title says it; without this its title may have codes. */
  inWords?(data: ActedRecord['data']): ActedRecord['data']
  /** How many of the records can't be seen in their list now: a search or a filter hides them. */
  readonly unseen?: number
  /** How the record stands open; nothing for rows of a list. */
  readonly mode?: 'A' | 'E' | 'V'
  /** Of a record that an editor has just finished: the id by which the server knows that transaction. */
  readonly editorId?: string
  /** The page to which "Back" leads from whatever is opened. */
  from(): WallToWallPanel | undefined
}
