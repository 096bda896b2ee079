import { html } from 'lit'
import { guard } from 'lit/directives/guard.js'
import chevron from 'lucide-static/icons/chevron-right.svg?raw'
import lock from 'lucide-static/icons/lock.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { cleanMarkup } from '../../../kit/texts/markup.ts'
import { readTaxes, taxField, taxForm } from '../../../wire/records/taxes.ts'
import { hideToolTip, showToolTip } from '../../core/frame/popups/showToolTip.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import type { ObjDetails } from '../../objects/details/ObjDetails.ts'
import type { RowMap } from '../../objects/record/FormDataModel.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { pressButton } from '../order/runOrder.ts'
import { text } from '../texts.ts'
import { deselecteDispMetadata } from './deselecteDispMetadata.ts'
import { isProtected, protect } from './store/protectSubForm.ts'

/** The links from a row to its taxes, and to the forms that belong to it. */
export function drawSubForms(editor: Editor): Content {
  const { place, rows } = editor
  if (place.kind !== 'form') return null
  const row = rows.get(place.formNo, place.domID)
  return html`${row && getDetailTaxFormWidget(editor, row)}${drawFurtherForms(editor, place, row)}`
}

function drawFurtherForms(editor: Editor, place: { formNo: number }, row?: RecordRow): Content {
  const { ways } = editor
  if (hasSubPageForms(editor, place.formNo)) return getSubformsLink(editor, place.formNo, row)
  return ways.drawFurtherForms?.(editor, place.formNo, row) ?? null
}

/** The header has links to all further forms of the record but their sub-forms; any other row has links to its own sub-forms. */
export function getDetailFormsLink(editor: Editor, formNo: number, row?: RecordRow): Content {
  const { details, subFormRows } = editor
  const own = subFormRows.formsOf(formNo)
  const forms = details.forms.map(({ no }) => Number(no))
  const isLinked = (form: number): boolean => own.includes(form) || (formNo === 1 && form > 1 && !details.isSubForm(form))
  return drawLinks(editor, forms.filter(isLinked), row, 'subFeedPanel-DetailForms')
}

/** The link to the taxes of a row. */
export function getDetailTaxFormWidget(editor: Editor, row: RecordRow): Content {
  const { details } = editor
  if (!details.isTaxed(row.form)) return null
  const taxes = row.fields.get(taxField)?.xml
  const link = guard([taxes], () => drawLinkTo(editor, taxForm, readTaxes(taxes)))
  return html`<nav id="feedFlowPanel" class="list taxFeedPanel-DetailForms" aria-label=${details.getFormDetails(taxForm)!.title}>${link}</nav>`
}

/** The links to the pages of a form that has several. */
export const getSubformsLink = (editor: Editor, formNo: number, row?: RecordRow): Content =>
  drawLinks(editor, subPages(editor.details, formNo).slice(1).filter(isSubPage(editor.details)), row, 'freeForm-subFeedPanel')

/** The first of a row's pages that needs an entry and has none. */
export const findEmptyPage = ({ details, rows, subFormRows }: Editor, formNo: number, domID: string): number | undefined =>
  subPages(details, formNo)
    .slice(1)
    .filter(details.isMandatoryForm)
    .find((form) => !rows.of(form, subFormRows.parentOf(form, rows.get(formNo, domID))).length)

/** Whether one of a form's pages is drawn as a page within it. */
export const hasSubPageForms = ({ details }: Editor, formNo: number): boolean => subPages(details, formNo).some(isSubPage(details))

/** Whether there is anything to be shown within the forms of the object. */
export const hasSubFormsToShow = (editor: Editor): boolean =>
  readList(editor.details.object.subForms).length > 0 || hasSubPageForms(editor, editor.formNo)

/** The pages of a form take entries for a chosen row. When the row is given up they are closed for it, and what was entered there goes. */
export function setEnabled(editor: Editor, enabled: boolean, formNo: number, row?: RecordRow): void {
  const { details, subFormRows, rows } = editor
  for (const form of subPages(details, formNo).filter(subFormRows.parentKeyCol)) {
    protect(editor, form, row, !enabled)
    if (!enabled) for (const { domID } of rows.of(form, subFormRows.parentOf(form, row))) rows.remove(form, domID)
  }
  editor.redraw()
}

const isSubPage =
  (details: ObjDetails) =>
  (form: number): boolean =>
    details.getFormDetails(form)?.formType === 'SP'

/** "2:MP:7": forms 3 to 6. Sub-forms at their beginning are no pages. */
function subPages(details: ObjDetails, formNo: number): number[] {
  const [start, , end] = (details.getFormDetails(formNo)?.formType ?? '').split(':').map(Number)
  if (!start || !end) return []
  const pages = Array.from({ length: Math.max(end - start - 1, 0) }, (_, index) => start + 1 + index)
  const first = pages.findIndex((form) => !details.isSubForm(form))
  return first > 0 ? pages.slice(first) : pages
}

function drawLinks(editor: Editor, forms: readonly number[], row: RecordRow | undefined, className: string): Content {
  if (!forms.length) return null
  return html`<nav id="freeForm-subFeedPanel" class="list ${className}" aria-label=${text.furtherForms}>${forms.map((form) => drawLink(editor, form, row))}</nav>`
}

function drawLink(editor: Editor, form: number, row?: RecordRow): unknown {
  const { model, subFormRows, rows } = editor
  const parent = subFormRows.parentOf(form, row)
  const isClosed = isProtected(editor, form, row)
  return guard([form, rows.version(form), parent, isClosed], () => {
    const parts = rows.of(form, parent).map(({ domID }) => model.buildRowMap(form, domID))
    return drawLinkTo(editor, form, parts, isClosed)
  })
}

/** How many rows are named in the link to their form. The number of all stands beside them. */
const named = 2

/** The link to a form, with the titles of the rows that are in it. */
function drawLinkTo(editor: Editor, form: number, parts: readonly RowMap[], isClosed = false): Content {
  const { details } = editor
  const titles = parts.map((part) => {
    const title = document.createElement('div')
    title.append(deselecteDispMetadata(editor, form, part))
    return title
  })
  const content = titles.map(({ innerHTML }) => innerHTML).join('<br/><hr/>')
  const words = titles.map(({ textContent }) => textContent)
  const showAll = ({ currentTarget, pointerType }: PointerEvent): void => {
    if (content && pointerType === 'mouse') showToolTip(currentTarget as Element, cleanMarkup(content), editor.left)
  }
  return html`<button
    class="row short html-tooltip ${isClosed ? 'away' : ''}"
    title=${words.join('\n')}
    html-content=${content}
    @pointerenter=${showAll}
    @pointerleave=${hideToolTip}
    ?disabled=${isClosed}
    @click=${() => pressButton(editor, { event: 'open', form })}
  >
    <span><strong>${details.getFormDetails(form)?.title}</strong>${(isClosed ? [text.closedForm] : words.slice(0, named)).map((line) => html` <small>${line}</small>`)}</span>
    ${parts.length || ''}${icon(isClosed ? lock : chevron)}
  </button>`
}
