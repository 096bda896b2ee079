import { type RenderOptions, render, type TemplateResult } from 'lit'
import { endingWith } from '../../../../kit/endingWith.ts'
import { leaveRoomForKeyboard } from '../../../../kit/keyboard.ts'
import { logged } from '../../../../kit/log.ts'
import { endOfPage } from '../../../../kit/popups/overPages.ts'
import { restButtons } from '../../../../kit/restButtons.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import type { DocumentType, FileLimits } from '../../../../wire/documents/documentTypes.ts'
import type { AttachedDocument } from '../../../../wire/documents/documentXml.ts'
import { text as frame } from '../../../core/texts.ts'
import { text } from '../../texts.ts'
import type { ContentPlugin } from '../ContentPlugin.ts'
import type { ContentType } from '../contentTypes.ts'
import { docTypeTitle } from '../docTypeTitle.ts'
import { formEntries, leaveForm, openForm } from '../openForm.ts'
import { findDocuments } from '../recordDocuments.ts'
import type { Chooser, ChooserManner } from './Chooser.ts'
import { type ChosenFile, type Found, foundFile } from './ChosenFile.ts'
import { ContentLibraryPlugin } from './ContentLibraryPlugin.ts'
import { takes } from './checkFiles.ts'
import { chooseFiles, fileForm, type Source } from './chooseFiles.ts'
import { drawChosenFiles } from './drawChosenFiles.ts'
import { drawSources } from './drawSources.ts'
import { drawTypes } from './drawTypes.ts'
import { drawUpload } from './drawUpload.ts'
import { FilePictures } from './FilePictures.ts'
import { LargePicture } from './LargePicture.ts'
import { contentTypesOf, recordTakes } from './recordTakes.ts'
import { Selection } from './Selection.ts'
import { type Sending, sendChosen } from './sendChosen.ts'
import { takeDropped } from './takeDropped.ts'
import { uploadBeside } from './uploadBeside.ts'
import type { Failure } from './uploadDocuments.ts'
import { WritingPad } from './WritingPad.ts'

const steps = {
  types: { draw: drawTypes, styles: 'sheet options' },
  sources: { draw: drawSources, styles: 'sheet options' },
  files: { draw: drawChosenFiles, styles: 'dialog-page' },
  uploading: { draw: drawUpload, styles: 'dialog-page' },
} satisfies Record<string, { draw(form: AddForm): TemplateResult; styles: string }>
type Step = keyof typeof steps | 'chooser'

/** New documents for a record, step by step: of which type, from where, what is said about each, and how they fare on their way. */
export class AddForm {
  readonly element = document.createElement('div')
  types: DocumentType[] = []
  type?: DocumentType
  readonly selection: Selection
  readonly pictures: FilePictures
  /** Files whose further options are open. */
  readonly opened = new Set<ChosenFile>()
  sending?: Sending
  #step: Step = 'types'
  #chooser?: { screen: Chooser; left: AbortController }
  #limits: FileLimits = { largest: 0, longestName: 0, forbidden: '' }
  readonly #input: HTMLInputElement
  readonly #options: RenderOptions
  readonly #closed = new AbortController()

  constructor(
    readonly plugin: ContentPlugin,
    replaced?: AttachedDocument,
  ) {
    this.selection = new Selection(plugin, replaced)
    this.pictures = new FilePictures(plugin)
    const { form, input } = fileForm(plugin.settings.choosesSeveral)
    this.#input = input
    this.#options = { renderBefore: form }
    this.element.append(form)
    Object.assign(this.element, { id: 'vpnlContent', role: 'dialog', ariaLabel: this.title })
    this.element.addEventListener('close', () => this.#end(), { once: true })
    this.element.addEventListener('cancel', (event) => {
      event.preventDefault()
      void this.back()
    })
    formEntries.set(this.element, this)
    leaveRoomForKeyboard(this.element, this.#closed.signal)
    takeDropped(this.element, {
      isOpen: () => plugin.settings.isHosted && !this.#chooser,
      take: (files) => void this.take(files.map(foundFile)),
      until: this.#closed.signal,
    })
  }

  get title(): string {
    if (this.#step === 'types') return fillIn(text.addTo, this.plugin.settings.refId || text.attachments)
    return docTypeTitle(this.type?.docType)
  }

  get contentTypes(): ContentType[] {
    return this.type ? contentTypesOf(this.plugin, this.type) : []
  }

  /** A profile image is a document of no record: nobody would read what is said of it. */
  get isDescribed(): boolean {
    const { description, isProfileImage } = this.plugin.settings
    return description !== 'none' && !isProfileImage
  }

  /** Files that aren't sent yet, or what is drawn or written meanwhile. */
  get hasEntry(): boolean {
    return this.selection.files.length > 0 || Boolean(this.#chooser?.screen.loss)
  }

  /** Asks what the record takes, and begins with what there is to choose. */
  async begin(): Promise<void> {
    // Where the answer to a file is lost, it is looked for among what is new.
    const { plugin } = this
    if (plugin.settings.refId && !plugin.settings.isProfileImage && !plugin.isOffline) void findDocuments(plugin, this.#closed.signal)
    const taken = await recordTakes(plugin, this.selection.replaced)
    if (this.#closed.signal.aborted) return
    if (taken.kind === 'refused') return this.#giveUp(taken.message)
    this.types = taken.types
    this.#limits = taken.limits
    if (this.types.length > 1) return this.#show('types')
    const why = this.selection.whyClosed(this.types[0]!)
    if (why) return this.#giveUp(why)
    this.chooseType(this.types[0]!)
  }

  chooseType(type: DocumentType): void {
    this.type = type
    this.#show('sources')
  }

  /** Where files come from one place alone, nobody has to choose it again. */
  addMore = (): void => {
    const { edition, settings } = this.plugin
    if (settings.isHosted && !edition.can.chooseFromLibrary) void this.choose('files', this.contentTypes)
    else this.#show('sources')
  }

  async choose(source: Source, types: readonly ContentType[]): Promise<void> {
    const files = await logged('ContentPlugin', 'chooseFiles', () => chooseFiles(this.plugin, source, types, this.#input))
    const { longestPhotoName: most = Infinity, say } = this.plugin.edition
    if (files === 'no room') return say(text.noRoom)
    const long = source === 'camera' && files?.find(({ name }) => name.length > most)
    if (long) await say(fillIn(text.longPhotoName, most, long.name, long.name.length))
    else if (files?.length) await this.take(files.map(foundFile))
  }

  openLibrary = (): void =>
    this.#open((manner) => {
      const takesFile = (name: string): boolean => takes(this.plugin.edition, this.contentTypes, name)
      return new ContentLibraryPlugin(this.plugin, takesFile, manner)
    })

  enlarge = (file: ChosenFile): void => this.#open((manner) => new LargePicture(this, file, manner))

  write = (): void => this.#open((manner) => new WritingPad(this.title, manner))

  #open(make: (manner: ChooserManner) => Chooser): void {
    const left = endingWith(this.#closed.signal)
    const chosen = (found: readonly Found[]): void => {
      this.#leaveChooser()
      if (found.length) void this.take(found)
    }
    const screen = make({ redraw: () => left.signal.aborted || this.redraw(), chosen, back: this.back, until: left.signal })
    this.#chooser = { screen, left }
    this.#show('chooser')
    const failed = (): void => {
      this.#leaveChooser()
      void this.plugin.edition.say(frame.notLoaded)
    }
    void logged('ContentPlugin', 'openChooser', () => screen.load(), failed)
  }

  #leaveChooser(): void {
    this.#chooser?.left.abort()
    this.#chooser = undefined
    this.#show(this.selection.files.length ? 'files' : 'sources')
  }

  /** Takes what can be added, and says why the rest can't. */
  async take(found: readonly Found[]): Promise<void> {
    if (!this.type || this.sending || this.#closed.signal.aborted) return
    const message = this.selection.take(found, this.type, this.#limits)
    if (this.selection.files.length) this.#show('files')
    if (message) await this.plugin.edition.say(message)
  }

  remove(file: ChosenFile): void {
    this.selection.remove(file)
    this.redraw()
  }

  back = async (): Promise<void> => {
    if (this.sending) return
    if (this.#step === 'sources' && this.selection.files.length) return this.#show('files')
    const { edition } = this.plugin
    if (this.#chooser) {
      if (this.#chooser.screen.stepBack?.()) return
      const { loss } = this.#chooser.screen
      if (!loss || (await edition.confirm(loss, text.discard, text.keep, true))) this.#leaveChooser()
      return
    }
    if (this.selection.files.length && !(await edition.confirm(text.discardFiles, text.discard, text.keep, true))) return
    this.selection.clear()
    if (this.#step !== 'types' && this.types.length > 1) this.#show('types')
    else leaveForm(this.element)
  }

  /** Sends what is chosen. What doesn't arrive stays, with all that was said about it. */
  done = async (): Promise<void> => {
    const { selection } = this
    const { edition } = this.plugin
    if (this.sending) return
    if (!selection.files.length) return edition.say(text.selectFiles)
    const undescribed = selection.findUndescribed()
    if (undescribed) {
      this.redraw()
      this.element.querySelector<HTMLElement>(`#DESCR_${undescribed.id}`)?.focus()
      return
    }
    const { isHosted, isLibrary } = this.plugin.settings
    if (isHosted && isLibrary) return this.#sendBeside()
    const sent = sendChosen(this, this.#closed.signal, (sending) => {
      this.sending = sending
      this.redraw()
    })
    this.#show('uploading')
    const failures = await sent
    this.sending = undefined
    selection.keep(failures)
    if (!failures.length) leaveForm(this.element)
    else if (!this.#closed.signal.aborted) this.#show('files')
    await this.#tellFailed(failures)
  }

  /** Its user goes on working in the library while the files leave. With those that fail the form comes back. */
  async #sendBeside(): Promise<void> {
    const { plugin, types, type, selection } = this
    const { files, replaced } = selection
    const page = endOfPage()
    leaveForm(this.element)
    const arrived = (): void => type && selection.noteArrival(type)
    const failures = await uploadBeside(plugin, files, { documentType: type?.docType ?? '', replaced, arrived })
    if (!failures.length) return
    const again = Object.assign(new AddForm(plugin, selection.replaced), { types, type })
    again.#limits = this.#limits
    again.selection.keep(failures)
    openForm(again.element, page?.aborted ? undefined : page)
    again.#show('files')
    await this.#tellFailed(failures)
  }

  async #tellFailed(failures: readonly Failure[]): Promise<void> {
    const error = failures.find((one) => one.error)?.error
    const { edition, settings } = this.plugin
    const heading = settings.isProfileImage ? text.pictureNotUploaded : fillIn(text.notUploaded, failures.length)
    if (error) await edition.say(`${heading}\n${error}`)
  }

  redraw(): void {
    if (this.#closed.signal.aborted) return
    const screen = this.#chooser?.screen
    const { draw, styles } = this.#step === 'chooser' ? { draw: () => screen?.draw(), styles: screen?.styles } : steps[this.#step]
    this.element.className = `addDocuments ${styles}`
    this.element.ariaLabel = this.title
    render(draw(this), this.element, this.#options)
  }

  #show(step: Step): void {
    this.#step = step
    this.redraw()
    restButtons(document.body)
    this.element.scrollTop = 0
    this.element.focus({ preventScroll: true })
  }

  async #giveUp(message: string): Promise<void> {
    leaveForm(this.element)
    if (message) await this.plugin.edition.say(message)
  }

  #end(): void {
    this.#closed.abort()
    this.pictures.forget()
  }
}
