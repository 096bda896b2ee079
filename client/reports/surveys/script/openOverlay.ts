import { html, render } from 'lit'
import x from 'lucide-static/icons/x.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { openPopup } from '../../../../kit/popups/popup.ts'
import { onPage } from '../../../../kit/window.ts'
import { text as frame } from '../../../core/texts.ts'
import { type OpenSurvey, openSurvey } from './OpenSurvey.ts'

type Show = (id: string, manner: { containerClass: string }) => void

/** What there is to say about a question, over the page. Scripts of the server may have their own way of showing it. */
export function openOverlay(question: number): false {
  const survey = openSurvey()
  const id = `surveyOverlay${question}`
  const show = onPage<Show>('Overlay.show')
  const overlay = survey?.find<HTMLElement>(id)
  if (show) show(id, { containerClass: 'slide-down' })
  else if (survey && overlay) openSheet(overlay, survey)
  return false
}

/** Answers may stand there, too: afterwards it goes back to its place in the form. */
function openSheet(overlay: HTMLElement, survey: OpenSurvey): void {
  const place = document.createComment('')
  overlay.replaceWith(place)
  const sheet = Object.assign(document.createElement('div'), { className: 'sheet ofSurvey', role: 'dialog', ariaLabel: overlay.title })
  survey.follow(sheet)
  const dismiss = (): void => {
    close()
    place.replaceWith(overlay)
  }
  render(
    html`<div class="sheet-head"><h2>${overlay.title}</h2>
        <button type="button" class="button" aria-label=${frame.close} @click=${dismiss}>${icon(x)}</button></div>
      ${overlay}`,
    sheet,
  )
  const close = openPopup(sheet, { glass: 'bgGlass', dismiss, outside: true, until: survey.left })
}
