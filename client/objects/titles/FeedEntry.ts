/** How a value is compared with what is searched for; letters count as equal in either case, but for `equals`. */
export const matchKinds = { contains: 0, equals: 1, startsWith: 2 } as const

/** A row of a feed form: its values, and the elements that show them, the row itself first. */
export class FeedEntry {
  constructor(
    readonly feedData: ReadonlyMap<string, string | null>,
    readonly widgets: readonly HTMLElement[],
    /** The form's own mark. */
    readonly flag = false,
  ) {}

  getFeedData = (): ReadonlyMap<string, string | null> => this.feedData
  getFeedPanel = (): HTMLElement | undefined => this.widgets[0]

  isVisible = (): boolean => this.getFeedPanel()?.style.display !== 'none'

  setVisible(shown: boolean): void {
    for (const widget of this.widgets) {
      widget.style.display = shown ? '' : 'none'
      widget.ariaHidden = shown ? null : 'true'
    }
  }

  /** Any other kind than those of `matchKinds` matches nothing. */
  matches(field: string, text: string, kind: number): boolean {
    if (!text) return true
    const value = this.feedData.get(field)
    if (value == null) return false
    if (kind === matchKinds.equals) return value === text
    const [whole, part] = [value.toUpperCase(), text.toUpperCase()]
    return kind === matchKinds.contains ? whole.includes(part) : kind === matchKinds.startsWith && whole.startsWith(part)
  }

  /** Texts in whose order "Line 9" comes before "line 10". */
  getSortValue = (field: string): string =>
    (this.feedData.get(field) ?? '')
      .trim()
      .toUpperCase()
      .replace(/\d+/g, (digits) => digits.padStart(15, '0'))

  /** "{name=value, name=value}": what the search of a page looks through. */
  toString = (): string => `{${[...this.feedData].map(([name, value]) => `${name}=${value}`).join(', ')}}`
}
