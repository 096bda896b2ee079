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
  /** By which the user has opened the object: several may lead to it. */
  readonly entry: MenuEntry
  readonly details: ObjDetails
  readonly records: readonly Of[]
  /** How the record stands open; nothing for rows of a list. */
  readonly mode?: 'A' | 'E' | 'V'
  /** The server knows the record by it that an editor has just finished. */
  readonly editorId?: string
  /** The page to which "Back" leads from whatever is opened. */
  from(): WallToWallPanel | undefined
}
