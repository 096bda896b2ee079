import type { FetchManner } from '../../../kit/requests/fetchFile.ts'
import type { ChosenDocument } from '../../../wire/documents/addDocument.ts'
import type { AttachedDocument } from '../../../wire/documents/documentXml.ts'
import type { DocumentOwner } from '../../../wire/documents/recordDocuments.ts'
import type { Change, Exchange } from '../../../wire/exchange.ts'
import type { Unsure } from '../../../wire/readEnd.ts'
import type { ContentType, KnownTypes } from './contentTypes.ts'
import type { Metadata, MetadataKey } from './metadataKeys.ts'

/** How a request ended. What has no message the user knows already. */
export type Outcome<Reply> =
  | { kind: 'reply'; reply: Reply }
  | { kind: 'refused'; message: string }
  /** Status 0: nobody has answered. `isUnsent`: the request hasn't even left. `says`: what the server has said in place of an answer. */
  | { kind: 'failed'; status: number; message: string; isUnsent?: boolean; says?: string }
  | { kind: 'signed out' | 'not sent' }

/** What has become of a change, as `Changed` has it. */
export type ChangeOutcome<Reply> =
  Exclude<Outcome<Reply>, { kind: 'failed' }> | { kind: 'not done' | 'unknown'; status: number; message: string; says?: string }

export interface AskManner {
  /** The host address of the plugin. */
  server: string
  /** The text of the busy indicator; false for none. */
  busy?: string | false
  signal?: AbortSignal
  /** Hears how many bytes of how many have left. */
  moved?(sent: number, of: number): void
}

export type TakenBack =
  | { kind: 'gone' }
  /** The server has it, under this id. */
  | { kind: 'arrived'; id: string }
  /** Nobody knows whether the server has it. */
  | { kind: 'unanswered' }

/** What a phone has of documents, beside the server. Their ids begin with "#", for the server doesn't know them yet. */
export interface WaitingDocuments {
  /** The documents that wait for this record, in the order in which they came. */
  of(owner: DocumentOwner): Promise<AttachedDocument[]>
  /** The documents that have reached the server after this time, with their ids there. */
  arrivedSince(owner: DocumentOwner, time: number): Promise<AttachedDocument[]>
  /**
   * Keeps one until it can be sent, which happens by itself; throws where there is no room. A record that isn't booked yet has no key: whoever
   * has asked for the document then notes its id with what is being entered (`addAttachCachingId`), and it goes with the record. `isSent`:
   * the server may have it already, but hasn't said so.
   */
  keep(content: Blob, document: ChosenDocument, isSent?: boolean): Promise<AttachedDocument>
  /** To be shown; nothing when the phone doesn't have it any more. */
  contentOf(id: string): Promise<Blob | undefined>
  /** Deletes one that the server doesn't have. One whose sending wasn't answered is sent once more first: then the server says which it is. */
  takeBack(id: string, until: AbortSignal): Promise<TakenBack>
  /** The server has deleted this document, by its own id: the phone forgets that it has sent it. */
  forget(owner: DocumentOwner, id: string): Promise<void>
  /** What is added waits for what is being entered: until that is booked, the record doesn't have it. */
  readonly goesWithEntry?: boolean
  /** Some of them may have left. */
  hearSent(listener: () => void, until: AbortSignal): void
}

/** Pictures of the server that were shown before, by the ids of their documents. */
export interface KeptPictures {
  find(id: string): Promise<Blob | undefined>
  keep(id: string, picture: Blob, kind: string): Promise<void>
}

type Copied = Pick<AttachedDocument, 'id' | 'name'>
/** Documents as files of the phone, for its own viewers. */
export interface PhoneCopies {
  /** Where it lies. */
  find(document: Copied): Promise<string | undefined>
  /** Throws `SignedOut` when the user has been told why there is none, and `NotReached` where nobody has answered. */
  fetch(address: string, document: Copied, manner?: FetchManner): Promise<string>
  keep(content: Blob, document: Copied): Promise<string>
}

/**
 * The plugins are offered to pages twice, under two names, and the second time they can do less. All that differs comes from here: whoever
 * makes a plugin hands it in, and no plugin looks for a session, a store or the server by itself.
 */
export interface Edition extends KnownTypes {
  /** Under which page scripts find the plugins. */
  readonly name: string
  readonly keys: readonly MetadataKey[]
  /** Whether VIEW_ONLY counts by being there, or only when it says "true". */
  readonly viewOnlyBy: 'presence' | 'value'
  /** What holds whatever the metadata say. */
  readonly fixed: Metadata
  /** What holds of a record's documents as long as the metadata say nothing. */
  readonly usual: Metadata
  readonly can: {
    readonly write: boolean
    readonly chooseFromLibrary: boolean
    readonly setExpiryDate: boolean
    readonly allowDownload: boolean
    /** A description can be insisted on. */
    readonly requireDescriptions: boolean
    /** The server says how large files may be, and how their names may look. */
    readonly limitFiles: boolean
    /** The usage popup sorts, and tells of last views and activities. */
    readonly tellActivities: boolean
    /** A chosen picture can be cut to what matters, before it goes. */
    readonly crop: boolean
    /** In a browser its user turns to all kinds of documents, and films play there; else to pictures alone. */
    readonly turnToFiles: boolean
    /** What stands alone opens in the phone's own viewer at once, without ours around it. */
    readonly openAlone: boolean
  }
  /** What a record's strip shows beside pictures. */
  readonly tiles: readonly ContentType[]
  /** What phones open in a viewer of their own. */
  readonly phoneKinds: readonly ContentType[]
  /** Of a photo that was just taken, in characters. Nothing where the server says how long names may be. */
  readonly longestPhotoName?: number
  /** The name of a new file, by its ending; left out: each keeps its own. */
  nameFor?(type: string): string
  /** Goes with each chosen file, before the server is told what it is. */
  readonly fileParameters: Readonly<Record<string, string>>
  /** Opens a file of the phone in the viewer for its kind. `openedAt` names the log that the viewer leaves of it. */
  openFile(address: string, kind: string, title: string, openedAt: string, pages?: string): Promise<string>
  /** What the server notes of a document that its user has seen. */
  describeSeen(document: AttachedDocument): Pick<AttachedDocument, 'type' | 'description'>

  ask<Args, Reply>(exchange: Exchange<Args, Reply>, args: Args, manner: AskManner): Promise<Outcome<Reply>>
  change<Args, Reply>(exchange: Change<Args, Reply>, args: Args, manner: AskManner & Unsure): Promise<ChangeOutcome<Reply>>
  /** Where documents lie when the metadata name no host; empty below the page's own server. */
  hostUrl(): string
  /** Texts that page scripts find under these very keys. What was kept for another user has gone. */
  readonly store: { get(key: string): string | null; set(key: string, value: string): void; remove(key: string): void }
  /** Where this is missing, documents that can't be sent stay selected. */
  readonly waiting?: WaitingDocuments
  readonly pictures: KeptPictures
  /** The mark of a person: his picture, or his initials. */
  drawPerson(id: string, name: string): HTMLElement
  /** Whether a new comment has a box, and how many characters it may have. */
  readonly comments: { readonly hasBox: boolean; readonly longest: number }
  /** Who writes here: his number as an employee, and his name. Nothing where only the server knows. */
  author?(): { owner: string; ownerName: string }
  readonly copies: PhoneCopies
  say(message: string): Promise<void>
  /** True for yes. `isLoss`: yes destroys something. */
  confirm(question: string, yes: string, no: string, isLoss?: boolean): Promise<boolean>
}
