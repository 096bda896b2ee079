import type { AttachedDocument } from '../../../wire/documents/documentXml.ts'
import type { DocumentOwner } from '../../../wire/documents/recordDocuments.ts'
import type { Edition } from './Edition.ts'
import type { Metadata } from './metadataKeys.ts'
import type { Settings } from './readMetadata.ts'

export type PluginMode = 'ADD' | 'EDIT' | 'VIEW'
export type HandlerType = 'DONE_HANDLER' | 'FILE_ATTACH_HANDLER'

/** A function of a page. */
export type Handler = (what: Readonly<Record<string, unknown>>) => void

/**
 * What all document plugins have in common, for the client's own rooms and for page scripts: made with its edition, told its metadata,
 * then asked for a form. Whoever asks places the form, or opens it with `openForm`; it may fill itself later.
 *
 * Where what is done:
 * - `Edition.ts`: what the plugin may do, and its way to the server, the user and what the phone keeps. It takes them from nowhere else. Native
 *   plugins that every edition calls alike are called where they are needed.
 * - `recordDocuments.ts`: the documents of a record. `documentTypes.ts`, `freePlaces.ts`: which and how many it takes.
 * - `strip/`: `AttachmentsPlugin` shows the documents of a record as tiles or as a list.
 * - `ContentPlugin`: one document, or new ones. Its forms are `viewer/Viewer.ts`, whose pages `SwipeNavigate` moves, and `adding/drawAddForm.ts`,
 *   which also brings what takes the place of a document.
 * - `viewer/openDocument.ts`: what becomes of a press on a document, wherever it is shown.
 * - `adding/uploadDocuments.ts`: the one way by which documents leave the phone, or wait on it.
 * - `adding/ContentLibraryPlugin.ts`: documents that the server has already. `usage/ZynUsagePlugin.ts`: who has looked at one.
 *
 * Inside the client metadata are a plain record (`Metadata`). The classes with which page scripts write it stand in `bridges/pages/`.
 */
export interface ZynPlugin {
  init(metadata: Metadata): void
  getAddUI(): HTMLElement | undefined
  getEditUI(): HTMLElement | undefined
  getViewUI(): HTMLElement | undefined
  /** One handler of a kind; a later one takes its place. */
  addHandler(handler?: Handler, type?: HandlerType): void
  setOffline(isOffline: boolean): void
  setPluginData(data: unknown): void
  /** Closes what the plugin shows. */
  dispose(): void
}

/** A plugin with a single form. Pages may call the rest of it all the same. */
export abstract class SingleForm implements ZynPlugin {
  abstract init(metadata: Metadata): void
  abstract getAddUI(): HTMLElement
  getEditUI = (): undefined => undefined
  getViewUI = (): undefined => undefined
  addHandler(): void {}
  setOffline(): void {}
  setPluginData(): void {}
  dispose(): void {}
}

/** A plugin at work: what the functions around the documents of a record need to know. */
export interface Served {
  readonly edition: Edition
  readonly settings: Settings
  /** New documents wait on the phone, whether there is a network or not. */
  readonly isOffline: boolean
}

/** The record that a plugin serves. */
export const ownerOf = ({ settings: { object, refSeries, refId } }: Served): DocumentOwner => ({ object, refSeries, refId })

/** What the content plugin has done for its user. Of a deletion its owner hears before anything is deleted: that is the owner's to do. */
export type DocumentEvent =
  /** `content`: where its picture can be had at once. */
  | { action: 'ADD'; document: AttachedDocument; content?: string }
  | { action: 'REPLACE'; document: AttachedDocument; content?: string; previous: AttachedDocument }
  | { action: 'DELETE'; document: AttachedDocument }

export type DoneEvent =
  | DocumentEvent
  /** A user has a new picture, which is a document of no record. `content`: its address. */
  | { action: 'NONE'; content: string; document?: undefined }
