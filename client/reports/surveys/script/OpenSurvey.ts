import type { SuggestionRow } from '../../../../wire/surveys/popupData.ts'

export type Field = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement

/** Values to suggest; nothing where they can't be had. */
export type Rows = readonly SuggestionRow[] | undefined

/** The element of a survey that is open, until its page is left. What its script keeps of it goes with it. */
export class OpenSurvey {
  /** Its user has answered something since the page was opened, or saved. */
  isChanged = false
  /** The first answer that was found missing last, and what was said of it. */
  missing?: { field: Field; message: string }
  /** Where its questions stand: what there is to say about one may lie over the page. */
  readonly #places: HTMLElement[] = []
  /** What can be suggested, by column. */
  readonly suggested = new Map<string, { rows: Promise<Rows>; hasFailed?: boolean }>()

  constructor(
    readonly element: HTMLElement,
    readonly left: AbortSignal,
  ) {
    surveys.push(this)
    this.follow(element)
    left.addEventListener('abort', () => surveys.splice(surveys.indexOf(this), 1), { once: true })
  }

  /** An element belongs to the survey: what is answered there counts. */
  follow(element: HTMLElement): void {
    this.#places.push(element)
    for (const kind of ['input', 'change'])
      element.addEventListener(kind, () => {
        this.isChanged = true
      })
  }

  /** All fields with answers. A survey has one form. Between the rows of a table browsers close that before its fields, and some servers send none. */
  get fields(): Field[] {
    const fields = [...this.element.querySelectorAll<Field>('input, select, textarea')]
    const first = this.element.querySelector('form')
    const inForm = first ? fields.filter(({ form }) => form === first) : []
    return inForm.length ? inForm : fields
  }

  /** A field by its whole name, or any other element by its id: markup gives them one or the other. */
  find<Found extends Element = HTMLInputElement>(name: string): Found | null {
    const quoted = CSS.escape(name)
    for (const place of this.#places) {
      const found = place.querySelector<Found>(`[id="${quoted}"], [name="${quoted}"]`)
      if (found) return found
    }
    return null
  }

  all = (className: string): HTMLInputElement[] =>
    this.#places.flatMap((place) => [...place.querySelectorAll<HTMLInputElement>(`input.${className}`)])
}

const surveys: OpenSurvey[] = []

/** The survey before the user: another one may wait below it, half answered. */
export const openSurvey = (): OpenSurvey | undefined => surveys.findLast(({ element }) => element.isConnected)

/** Puts a value into a field as if its user had. */
export function enter(field: Field, value: string): void {
  field.value = value
  field.dispatchEvent(new Event('change', { bubbles: true }))
}
