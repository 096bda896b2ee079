import { html } from 'lit'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { Editor } from '../Editor.ts'
import { text } from '../texts.ts'
import { keyText } from './headerTransactionLableWidget.ts'

/** Whom the wizard is about, the page that is open, and how far it is to the end. */
export function wizardHeader(editor: Editor, about: Content = keyText(editor)): Content {
  const { details, taxed } = editor
  // Taxes belong to the page from which their user came.
  const page = details.getParentFormNo(taxed?.row.formNo ?? editor.formNo)
  const pages = details.forms.map(({ no }) => Number(no)).filter((form) => !details.isSubForm(form))
  const place = pages.indexOf(page) + 1
  return html`
    <div class="pagesOfWizard">
      <div class="totals">
        <span>${about}<strong>${details.getFormDetails(page)?.title}</strong></span>
        <span class="amount">${text.page}<strong>${place} ${text.of} ${pages.length}</strong></span>
      </div>
      <progress value=${place} max=${pages.length} aria-hidden="true"></progress>
    </div>`
}
