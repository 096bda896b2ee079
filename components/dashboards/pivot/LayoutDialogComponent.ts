/*
 * Shows a dialog for opening a saved layout or naming a new one, and gives the outcome as a
 * promise. The constructor draws the content for the given template, opens it as a popup and sets
 * up the private close function, through which the buttons finish. A chosen layout or a valid name
 * resolves the promise with it; Cancel or an abort of the signal resolves it with undefined. It
 * never rejects through these paths.
 */
import { html, nothing, render, type TemplateResult } from 'lit'
import check from 'lucide-static/icons/check.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import type { ExploreReportLayouts, SavedLayout } from '../../../wire/figures/hosted/exploreReports.ts'
import { menuImagePath } from '../../../wire/menus/menuImage.ts'
import { fallBackTo } from '../../host/fallBackTo.ts'
import { belowServer } from '../../host/serverAddress.ts'
import { layoutId } from './exploreReports.ts'

/** "OPEN_DIALOG" chooses a saved arrangement, "SAVE_DIALOG" asks for the name of a new one. */
type DialogData =
  { template: 'OPEN_DIALOG'; layoutReport?: ExploreReportLayouts; selectedLayout: string } | { template: 'SAVE_DIALOG'; reportName: string }

/** A path can't have these as one of its names. */
const isNoName = (name: string): boolean => /^\.{0,2}$/.test(name)

/** Only its own buttons close it: nobody loses by a tap beside it what he is about. */
export class LayoutDialogComponent {
  /** The arrangement or the name; nothing when its user has left it. */
  readonly result: Promise<SavedLayout | string | undefined>
  /**
   * Set inside the promise's executor, which runs at once, so it is there before the constructor
   * returns and any button can be pressed.
   */
  #close!: (result?: SavedLayout | string) => void

  constructor(data: DialogData, until: AbortSignal) {
    const title = data.template === 'OPEN_DIALOG' ? 'Open' : 'Save'
    const box = Object.assign(document.createElement('section'), {
      className: 'over beside layoutDialog',
      role: 'dialog',
      ariaLabel: title,
    })
    const content = data.template === 'OPEN_DIALOG' ? this.drawLayouts(data) : this.drawName(data.reportName)
    // Drawn a single time: later changes, such as the error at the name, have to be made on the
    // elements themselves.
    render(html`<div class="over-head"><h2 class="headerTitle">${title}</h2></div>${content}`, box)
    this.result = new Promise((resolve) => {
      const close = openPopup(box, { glass: 'bgGlass', until })
      // The popup is closed before the promise resolves, so whoever awaits the result goes on
      // without it.
      this.#close = (result) => {
        close()
        resolve(result)
      }
      // Without this, a caller would wait forever when the signal ends the dialog. Should a result
      // already have come, this second resolve does nothing.
      until.addEventListener('abort', () => resolve(undefined), { once: true })
    })
  }

  onNoClick(): void {
    this.#close()
  }

  setCurrentLayout(layout: SavedLayout): void {
    this.#close(layout)
  }

  getUserImage = ({ userId, userName }: SavedLayout): string => belowServer(menuImagePath({ name: userId, alternative: userName }))

  brokenUserImage = fallBackTo('errUser-48.png')

  private drawLayouts({ layoutReport, selectedLayout }: Extract<DialogData, { template: 'OPEN_DIALOG' }>): TemplateResult {
    // A missing report or a missing list counts as empty, which leads to the message that there
    // are no layouts.
    const { MY_LAYOUT = [], OTHER_LAYOUT = [] } = layoutReport?.allLayoutPref ?? {}
    // An empty owner marks the user's own layout: its row is short and has neither picture nor
    // owner's name.
    const row = (layout: SavedLayout, owner: string): TemplateResult => {
      const isSelected = layoutId(layout) === selectedLayout
      // For a row that isn't selected, nothing removes aria-current altogether instead of writing
      // "false".
      return html`<button type="button" class="row ${owner ? '' : 'short'}" aria-current=${isSelected || nothing} @click=${() => this.setCurrentLayout(layout)}>
        ${owner && html`<span class="mark"><img src=${this.getUserImage(layout)} alt="" @error=${this.brokenUserImage} /></span>`}
        <span><strong>${layout.prefName}</strong>${owner && html`<small>${owner}</small>`}</span>
        ${isSelected ? icon(check) : nothing}
      </button>`
    }
    // A group without layouts gets no heading either.
    const list = (name: string, layouts: TemplateResult[]): unknown =>
      layouts.length ? html`<h3 class="list-head">${name}</h3><div class="list content">${layouts}</div>` : nothing
    const mine = MY_LAYOUT.map((layout) => row(layout, ''))
    // The id stands in for a missing user name; an empty owner would make the row look like the
    // user's own.
    const others = OTHER_LAYOUT.map((layout) => row(layout, layout.userName || layout.userId))
    return html`<div class="over-body">
        ${list('My layouts', mine)}${list('Layouts of others', others)}
        ${mine.length || others.length ? nothing : html`<p class="open-dialog-content">No layouts available</p>`}
      </div>
      <div class="sheet-foot">${this.drawCancel()}</div>`
  }

  private drawName(current: string): TemplateResult {
    const save = (event: SubmitEvent): void => {
      event.preventDefault()
      const field = (event.target as HTMLFormElement).elements.namedItem('layout') as HTMLInputElement
      const name = field.value.trim()
      // Trimming comes first, so a name of spaces is refused like an empty one, as are "." and
      // ".."; "..." passes. After a refusal the dialog stays open and the result pending, so the
      // user can correct the name and save again.
      if (!isNoName(name)) this.#close(name)
      else {
        field.setAttribute('aria-invalid', 'true')
        field.parentElement!.classList.add('error')
        field.parentElement!.querySelector('p')!.hidden = false
        field.focus()
      }
    }
    return html`<form @submit=${save}>
      <div class="field">
        <input id="layoutName" name="layout" autocomplete="off" maxlength="60" .value=${current} autofocus />
        <label for="layoutName">Name of the layout</label>
        <p role="alert" hidden>Please give it a name</p>
      </div>
      <div class="sheet-foot">${this.drawCancel()}<button class="button primary overlayBtn overlaySaveBtn">Save</button></div>
    </form>`
  }

  /**
   * Has to be a field or method that exists before the constructor's body runs, as drawLayouts and
   * drawName call it from there; class fields are set up in time. The button type keeps Cancel
   * from submitting the form around it.
   */
  private drawCancel = (): TemplateResult =>
    html`<button type="button" class="button overlayBtn overlayCloseBtn" @click=${() => this.onNoClick()}>Cancel</button>`
}
