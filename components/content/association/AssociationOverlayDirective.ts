/*
 * Opens the linking screens in a popup when onAssocOption says true, and ends them on false. Each
 * opening has one AbortController, whose signal the popup, the Association and its page source
 * share, so a single abort ends them together.
 */
import { endingWith } from '../../../kit/endingWith.ts'
import { errorText } from '../../../kit/log.ts'
import { leaveEntry } from '../../../kit/openEntries.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { mayDrop, tellUser } from '../../host/messages.ts'
import type { ContentSandbox } from '../library/ContentSandbox.ts'
import { openPages } from '../pageView/openPages.ts'
import { Association } from './Association.ts'

/** Opens the screens that link a document to records over the library, whenever it says so, and closes them. */
export class AssociationOverlayDirective {
  #shown?: { association: Association; end: AbortController }

  constructor(private readonly sandbox: ContentSandbox) {
    sandbox.onAssocOption.subscribe((isWanted) => void (isWanted ? this.#open() : this.#close()))
  }

  async #open(): Promise<void> {
    const { sandbox } = this
    // A second opening ends the one before without asking.
    this.#shown?.end.abort()
    const end = endingWith(sandbox.until)
    const content = sandbox.getSelectedContent()
    const association = new Association(content, () => openPages(content, end.signal), end.signal)
    this.#shown = { association, end }
    // Also after a lost answer, as hasSent is set before the sending; the library then learns of
    // the new links.
    end.signal.addEventListener('abort', () => association.hasSent && sandbox.onContentAttached.next())
    const box = Object.assign(document.createElement('section'), { className: 'association', role: 'dialog', ariaLabel: 'Associate' })
    // Dismissing takes the way over the subject, so that #close() can ask about unsaved links.
    openPopup(box, { glass: 'bgGlass', dismiss: () => sandbox.onAssocOption.next(false), until: end.signal })
    try {
      const { AssociationComponent } = await import('./AssociationComponent.ts')
      // The properties are set before it is appended, because its first drawing needs them.
      box.append(Object.assign(new AssociationComponent(), { association, sandbox }))
    } catch (error) {
      console.error(errorText(error))
      end.abort()
      await tellUser('This can’t be shown now. Please check the network.')
    }
  }

  /** What isn't saved goes only when its user says so. */
  #close(): void {
    void leaveEntry(this.#shown?.association, mayDrop, () => this.#shown?.end.abort())
  }
}
