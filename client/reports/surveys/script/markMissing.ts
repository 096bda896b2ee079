import type { OpenSurvey } from './OpenSurvey.ts'

/** Leads the user to the answer that is missing: its question is framed, with the same words below it, until something is answered there. */
export function markMissing({ missing, element }: OpenSurvey): void {
  for (const note of element.querySelectorAll('.missing')) endMissing(note)
  if (!missing) return
  const question = missing.field.closest('.asked, .field') ?? missing.field.parentElement!
  question.classList.add('error')
  question.append(Object.assign(document.createElement('p'), { className: 'missing', role: 'status', textContent: missing.message }))
  question.scrollIntoView({ block: 'center' })
  question.querySelector<HTMLElement>('input:not([type="hidden"], [readonly]), select, textarea')?.focus({ preventScroll: true })
}

/** Something has been answered there. */
export function endMissing(target: Element): void {
  const question = target.closest('.error')
  const note = question?.querySelector(':scope > .missing')
  if (!note) return
  note.remove()
  question?.classList.remove('error')
}
