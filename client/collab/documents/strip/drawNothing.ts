import { html, type TemplateResult } from 'lit'
import { text as core } from '../../../core/texts.ts'
import { text } from '../../texts.ts'
import type { DocumentsView } from './DocumentsView.ts'

/** There are no documents, or nobody knows which: those that were added since stand beside it. */
export const drawNothing = ({ unknown }: DocumentsView): TemplateResult =>
  unknown
    ? html`<p class="nothing" role="status">${unknown.message || text.notLoaded}
        <button type="button" class="button" @click=${unknown.again}>${core.tryAgain}</button></p>`
    : html`<p class="nothing">${text.noDocuments}</p>`
