import type { ItemChangeFields } from '../../wire/details/itemChangeFields.ts'
import type { Exchange } from '../../wire/exchange.ts'
import type { Finish, FinishReply } from '../../wire/records/finishTransaction.ts'
import type { FormRows } from '../../wire/records/formRows.ts'
import type { EditedForm } from '../../wire/records/recordData.ts'
import type { Content } from '../core/frame/WallToWallPanel.ts'
import type { Answer, Manner } from '../core/requests/ask.ts'
import type { Keys } from '../core/settings.ts'
import type { ZynSidePanelContainer } from '../feeds/filters/ZynSidePanelContainer.ts'
import type { OpenRecord } from '../fields/FieldContext.ts'
import type { FormLayouts } from '../objects/details/FormLayouts.ts'
import type { FormReader } from '../objects/details/formMetadata.ts'
import type { ObjDetails } from '../objects/details/ObjDetails.ts'
import type { EditorEntry } from '../objects/record/EditorEntry.ts'
import type { FormDataModel } from '../objects/record/FormDataModel.ts'
import type { FieldId } from '../objects/record/fieldKey.ts'
import type { RecordRow } from '../objects/record/RowStore.ts'
import type { ObjectScript } from './order/objectScript.ts'
import type { Order, Outcome, Press } from './order/order.ts'
import type { RecordRows, RowsBefore } from './rows/store/RecordRows.ts'
import type { SubFormRowStore } from './rows/store/SubFormRowStore.ts'

/** How things were when a row was opened: as they are again when it is cancelled. */
export interface RowBefore {
  /** The row was added just now: when it is cancelled, it goes. */
  isNew: boolean
  /** The rows of its form, and of the forms that belong to it. */
  rows: RowsBefore
  /** With all changes that the server had not heard of, and when they were made. */
  order: Order
}

/** A row that stands open for entry. */
export interface EntryRow {
  domID: string
  /** The fields that can be entered where the row stands; all of its form where none are named. */
  fields?: readonly string[]
  /** Only of a row that can be cancelled alone. */
  before?: RowBefore
}

/** The row whose taxes the user looks at. */
interface TaxedRow {
  row: Extract<Shown, { kind: 'form' }>
  /** How everything was when he came to them. */
  before?: RowBefore
  /** The row has been told of something that he has entered there. */
  isKept?: boolean
}

interface ShownRows {
  kind: 'rows'
  formNo: number
  parent?: string
  /** Only of a list that can be cancelled alone. */
  before?: RowBefore
}

/**
 * What stands before the user: the fields of one row, or a form's rows; of a sub-form those that belong to `parent`. `list`: the row was opened
 * from a list that can be cancelled alone, also when its user comes back to it.
 */
export type Shown = ({ kind: 'form'; formNo: number; list?: RowBefore } & EntryRow) | ShownRows

/** What a form or a list of rows has drawn, and where its user can enter something. Checks, refusals and the way back go by it. */
export interface Drawn {
  element: HTMLElement
  /** What stays in sight above it, in the band with the name of the record. */
  above?: HTMLElement
  /** In the header: the way to see only some of its rows. */
  filter?: HTMLElement
  /** One in a free form, none to many in a list. A list adds a row here when it is opened there, and takes it out when it is closed. */
  entryRows: EntryRow[]
  /** Brings the input of a field before the user; null where it takes no entry here. */
  bringOut(field: FieldId): Element | null
  /** What would be lost if its user were done now, as a question; empty when nothing would. */
  askFirst?(): string
  /** Of a list: the element of a row, which may have been out of sight. */
  bringOutRow?(domID: string): HTMLElement | undefined
  /** Of a list whose rows are filled in where they stand: shows the fields of one in its place, or all rows by their words. */
  fillIn?(row?: EntryRow): void
  /** The rows of the record may be others, or chosen now. Called whenever the page is drawn. */
  refresh?(): void
}

export type Place =
  | { kind: 'opening' }
  /** `over` ends when something else takes its place. */
  | (Shown & Drawn & { over: AbortController })
  /** Nothing could be shown. No button is offered but another try. */
  | { kind: 'broken'; message: string; again: () => void }
  /** The record is booked, and its summary is shown. */
  | { kind: 'summary'; element: HTMLElement }

/** The answer to a request without which the next one can't be sent. */
export type Obstacle = Exclude<Answer<unknown>, { kind: 'reply' }>

/** What transactions, wizards, processes and reports do each in their own way. */
export interface EditorWays {
  /** The server has other layouts for each kind. */
  readonly kind: FormReader
  /**
   * Puts the rows of the record into the editor, or those that a new one begins with. What is in the way, in words for the user; empty
   * when nothing is.
   */
  begin(editor: Editor): Promise<string>
  /**
   * Before a step that the server must follow: brings it up to date where it keeps the record meanwhile. Gives what is in the way, if
   * anything is. `isLocal`: where the network is too poor, the step needs only what is here.
   */
  catchUp?(editor: Editor, isLocal?: boolean): Promise<Obstacle | undefined>
  /** Asks which fields the server wants to hear of, where it wants to know more than the object. */
  askChangeFields?(editor: Editor, manner: Manner): Promise<Answer<ItemChangeFields>>
  /** What lookups are told of an entry that is no record, and where they ask. */
  lookups?(editor: Editor): Pick<OpenRecord, 'writeEntry' | 'lookupList'>
  /** The first form stands before the user. */
  opened?(editor: Editor): unknown
  /** Sends the change of a field and applies the answer. */
  performItemChange(editor: Editor, field: FieldId): Promise<Outcome>
  /** Sends the change of a field and hands on the answer, without applying it. */
  askItemChange(editor: Editor, field: FieldId): Promise<Answer<FormRows>>
  /** What the buttons do. Each ends when its work has, however it did, and tells the user itself. */
  readonly presses: { readonly [Event in Press['event']]?: (editor: Editor, press: Press) => Promise<void> }
  /** Asks for another row of a form. */
  readonly newRow: Exchange<EditedForm & { domID: string }, FormRows>
  /** Its reply is kept for the time without a network. */
  readonly keepsNewRows: boolean
  /** Sends the whole record, to be booked. */
  readonly finish: Exchange<Finish, FinishReply>
  /** Which records wait on the phone when they are finished without a network. */
  readonly waits: 'all' | 'offline objects' | 'none'
  /** The keys of the start page that press buttons of its forms. */
  readonly hotKeys?: readonly (keyof Keys)[]
  /** Whoever may open it may fill it in, whatever his rights to records are. */
  readonly isForAll?: boolean
  /** What is entered makes no record, and is soon entered again: nobody is asked whether he wants to leave it. */
  readonly isPassing?: boolean
  /** What stands in a form without fields. Else such a form is still being configured, and can't be shown. */
  readonly withoutFields?: string
  /** The rows of a form that the summary tells of. */
  summaryRows(xml: string, formNo: number): string
  /**
   * An old row stays as it was booked, whatever has become of prices and names since. Else the server is asked what follows from its
   * values, too.
   */
  readonly keepsOldRows: boolean
  /** The line above a form: what is being done, and with which record. */
  drawHeader(editor: Editor): Content
  /** The line above a form names the form, too. */
  readonly namesForm?: boolean
  /** The way from a row to further forms of the record, where its form has no pages of its own. */
  drawFurtherForms?(editor: Editor, formNo: number, row?: RecordRow): Content
}

/** An open record. Every function of the editor takes it as its first argument. */
export interface Editor {
  readonly ways: EditorWays
  readonly entry: EditorEntry
  readonly objectType: string
  readonly details: ObjDetails
  readonly model: FormDataModel
  readonly rows: RecordRows
  readonly subFormRows: SubFormRowStore
  /** The forms that offer the rows of the last time, for the server couldn't be reached. */
  readonly keptOffers: Set<number>
  /** Why a form has no rows to offer: they couldn't be had. */
  readonly missingOffers: Map<number, string>
  /** The smart filter of each form whose rows have one. */
  readonly sidePanels: Map<number, ZynSidePanelContainer>
  /** What is looked for in the list of a form: who opens a row of it comes back to what he has found. */
  search?: { formNo: number; typed: string }
  /** Aborted when the page is left. */
  readonly left: AbortSignal
  /** Draws the page anew: header, place and buttons. */
  readonly redraw: () => void
  /** Back to the page from which the record was opened. Changes go only with the user's consent. */
  readonly leave: () => void

  mode: 'A' | 'E' | 'V'
  keys: string
  /** By it the server knows the transaction. Every transaction has another one. */
  editorId: string
  /** The phone answers the requests of this transaction, for there was no network. */
  isOffline: boolean
  /** The session in which the server follows this wizard; empty once it has missed something. Undefined where it keeps no record. */
  followedIn?: string
  /** Aborted when the transaction ends, at the latest when the page is left. */
  transaction: AbortController
  /** Undefined until the object has been described. */
  layouts?: FormLayouts
  itemChangeFields: ItemChangeFields
  script?: ObjectScript
  /** The form with which the record begins; known once the object has been described. */
  startForm?: number
  /** The current form; 1 is the header of the record. */
  formNo: number
  place: Place
  /** The row that stands before the user, or in whose sub-forms he is. */
  openRow?: Extract<Shown, { kind: 'form' }>
  taxed?: TaxedRow
  order: Order
  /** Takes away the panel that tells the user what he waits for. */
  endWait?: () => void
  /** The server has said no to the last change: totals and other values may be those from before it. */
  isOutdated: boolean
  /** The server can't be reached: the record is shown as its user last saw it, and can't be edited. */
  isCopy: boolean
  /** The record has been sent, no answer has come yet, and it can't wait on this phone. */
  isSent: boolean
}
