import { html, type TemplateResult } from 'lit'
import { customElement, state } from 'lit/decorators.js'
import { busy } from '../../../kit/popups/busy.ts'
import { type PresentationRecord, readPresentation } from '../../../wire/fieldForce/presentations.ts'
import { drawFailure, skeletons } from '../../host/drawWaiting.ts'
import { mayDrop, tellUser } from '../../host/messages.ts'
import { FieldScreen } from '../FieldScreen.ts'
import type { BrandListComponent } from './BrandListComponent.ts'
import type { Waiting } from './PresentationListComponent.ts'
import { PresManagerService } from './PresManagerService.ts'
import './BrandListComponent.ts'
import './PresentationFormComponent.ts'
import './PresentationListComponent.ts'

/** Presentations for customers: the list of them, the form of one, and what it shows. They are saved from the list. */
@customElement('presentation-page')
export class PresentationPageComponent extends FieldScreen {
  @state() private currentPage: 'presList' | 'presForm' | 'brandList' = 'presList'
  @state() private presList: readonly PresentationRecord[] = []
  @state() private loaded = false
  @state() private problem = ''
  /** What was changed here and isn't saved yet. */
  @state() private waiting: Waiting = new Map()
  /** The one that is being changed: as the list has it, as it was when its form was opened, and as it stands there. */
  private original?: PresentationRecord
  private begun?: PresentationRecord
  private selectedPres?: PresentationRecord

  constructor() {
    super()
    void this.load()
  }

  private readonly load = async (): Promise<void> => {
    this.problem = ''
    const answer = await PresManagerService.getPresentations(this.ended)
    this.loaded = answer.kind === 'reply'
    if (answer.kind === 'reply') this.presList = answer.reply
    else this.problem = answer.message
  }

  private openForm(record?: PresentationRecord): void {
    this.original = record
    this.begun = record ?? readPresentation({ addDate: new Date().toISOString(), presPurpose: '1', presAudience: '1' })
    this.selectedPres = { ...this.begun }
    this.currentPage = 'presForm'
  }

  /** The changed one takes the place that it had. */
  private onDone(record: PresentationRecord): void {
    const { original, presList } = this
    this.presList = original ? presList.map((one) => (one === original ? record : one)) : [record, ...presList]
    const others = [...this.waiting].filter(([one]) => one !== original)
    this.waiting = new Map([...others, [record, 'changed']])
    this.currentPage = 'presList'
  }

  private isSaving = false

  /** What the server doesn't take stays marked. A second press would save new ones twice. */
  private readonly save = async (): Promise<void> => {
    if (this.isSaving) return
    if (!this.waiting.size) return this.leave()
    this.isSaving = true
    const problems = new Set<string>()
    const sendAll = async (until: AbortSignal): Promise<void> => {
      for (const record of this.waiting.keys()) {
        const answer = await PresManagerService.savePresentation(record, until)
        const waiting = new Map(this.waiting)
        if (answer.kind === 'reply') {
          waiting.delete(record)
          this.presList = this.presList.map((one) => (one === record ? answer.reply : one))
        } else {
          // What was sent before without an answer may have been saved, whatever has kept this one from leaving.
          const isUnsure = answer.kind === 'unknown' || (answer.kind !== 'refused' && waiting.get(record) === 'unknown')
          waiting.set(record, isUnsure ? 'unknown' : 'failed')
          if (!answer.isTold) problems.add(answer.message)
        }
        this.waiting = waiting
      }
    }
    await busy('Saving...', sendAll, new AbortController())
    this.isSaving = false
    if (problems.size) await tellUser([...problems].join('\n'))
  }

  override get hasEntry(): boolean {
    return this.waiting.size > 0 || this.isChanged
  }

  /** Whether the open one is another than it was: in its form, or among its brands. */
  private get isChanged(): boolean {
    const now = this.querySelector<BrandListComponent>('brand-list')?.current ?? this.selectedPres
    return this.currentPage !== 'presList' && JSON.stringify(now) !== JSON.stringify(this.begun)
  }

  private readonly abortForm = async (): Promise<void> => {
    if (!this.isChanged || (await mayDrop())) this.currentPage = 'presList'
  }

  private onBrandListAbort(record: PresentationRecord): void {
    this.selectedPres = record
    this.currentPage = 'presForm'
  }

  /** From the brands to the form, from there to the list. */
  override goBack(): void {
    if (this.currentPage === 'presList') super.goBack()
    else if (this.currentPage === 'presForm') void this.abortForm()
    else this.querySelector<BrandListComponent>('brand-list')!.abort()
  }

  protected override render(): TemplateResult {
    const { currentPage, presList, waiting, selectedPres, ended } = this
    if (!this.loaded) return this.drawScreen({ title: 'Presentations' }, this.problem ? drawFailure(this.problem, this.load) : skeletons)
    if (currentPage === 'presForm') {
      const next = (): void => {
        this.currentPage = 'brandList'
      }
      return html`<presentation-form .presentation=${selectedPres} .until=${ended} @onAbort=${this.abortForm} @onNext=${next}></presentation-form>`
    }
    if (currentPage === 'brandList')
      return html`<brand-list
        .presentationDetail=${selectedPres}
        .until=${ended}
        @onAbort=${({ detail }: CustomEvent<PresentationRecord>) => this.onBrandListAbort(detail)}
        @onDone=${({ detail }: CustomEvent<PresentationRecord>) => this.onDone(detail)}
      ></brand-list>`
    return html`<presentation-list
      .presentations=${presList}
      .waiting=${waiting}
      @onSelect=${({ detail }: CustomEvent<PresentationRecord>) => this.openForm(detail)}
      @onAddNew=${() => this.openForm()}
      @onFinish=${this.save}
      @onAbort=${this.goBack}
    ></presentation-list>`
  }
}
