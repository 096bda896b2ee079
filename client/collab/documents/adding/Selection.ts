import { fillIn } from '../../../../kit/texts/fillIn.ts'
import type { DocumentType, FileLimits } from '../../../../wire/documents/documentTypes.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { text } from '../../texts.ts'
import { labelOf } from '../contentTypes.ts'
import type { Limit } from '../freePlaces.ts'
import type { Served } from '../ZynPlugin.ts'
import { type ChosenFile, type Found, foundFile, isSame, makeChosenFile } from './ChosenFile.ts'
import { checkFiles } from './checkFiles.ts'
import { contentTypesOf, namedTypes, placesFor } from './recordTakes.ts'
import type { Failure } from './uploadDocuments.ts'

/** Of all forms: one that comes back with files that have failed takes new ones, too. */
let lastId = 0

/** What was chosen for a record and has not arrived there yet. */
export class Selection {
  files: readonly ChosenFile[] = []
  /** How many have arrived since the form was opened. */
  added = 0
  /** Files without the description that they need. */
  undescribed: ReadonlySet<ChosenFile> = new Set()
  #errors: ReadonlyMap<ChosenFile, string> = new Map()

  constructor(
    private readonly plugin: Served,
    /** The document in whose place the first one comes. */
    public replaced?: AttachedDocument,
  ) {}

  places(type: DocumentType): Limit & { free: number } {
    return placesFor(this.plugin, type, this.added, Boolean(this.replaced))
  }

  /** Why nothing can be added to a type; empty where something can. */
  whyClosed(type: DocumentType): string {
    if (!contentTypesOf(this.plugin, type).length) return fillIn(text.notAddedHere, namedTypes(type).map(labelOf).join(', '))
    const { free, most, attached } = this.places(type)
    return free ? '' : fillIn(text.noMore, most, attached)
  }

  /** Takes what can be added. What comes back says why the rest can't. */
  take(found: readonly Found[], type: DocumentType, limits: FileLimits): string {
    const { edition, settings } = this.plugin
    const fresh = found.filter((one) => !this.files.some((known) => isSame(known, one)))
    const { taken, message } = checkFiles(fresh, edition, contentTypesOf(this.plugin, type), limits)
    const { free, most, attached } = this.places(type)
    const selected = this.files.length + taken.length
    const added = taken.slice(0, Math.max(0, free - this.files.length))
    this.files = [...this.files, ...added.map((one) => makeChosenFile(++lastId, one, settings.firstDescription))]
    return [message, selected > free ? fillIn(text.tooMany, most, selected, attached) : ''].filter(Boolean).join('\n\n')
  }

  remove(file: ChosenFile): void {
    this.files = this.files.filter((one) => one !== file)
  }

  /** Another content takes the place of a file, with all that was said about it. */
  replace(file: ChosenFile, content: File): void {
    const { description, expiryDate, mayDownload } = file
    const other = { ...makeChosenFile(++lastId, foundFile(content), description), expiryDate, mayDownload }
    this.files = this.files.map((one) => (one === file ? other : one))
  }

  clear(): void {
    this.files = []
  }

  /** The first file that can't go without a description. */
  findUndescribed(): ChosenFile | undefined {
    const isNeeded = this.plugin.settings.description === 'required'
    const undescribed = this.files.filter(({ description }) => isNeeded && !description.trim())
    this.undescribed = new Set(undescribed)
    return undescribed[0]
  }

  /** Why a file has not arrived. */
  errorOf(file: ChosenFile): string | undefined {
    return this.#errors.get(file)
  }

  noteArrival(type: DocumentType): void {
    // What was replaced has left its place to the first one.
    if (this.replaced) this.replaced = undefined
    else {
      this.added++
      type.attached++
    }
  }

  /** What has not arrived stays, with all that was said about it. */
  keep(failures: readonly Failure[]): void {
    this.files = failures.map(({ file }) => file)
    this.#errors = new Map(failures.map(({ file, error }) => [file, error]))
  }
}
