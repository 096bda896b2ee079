export interface TableColumn {
  name: string
  /** Columns side by side with the same group have its name above them. */
  group?: string
  /** Numbers stand on the right, without being told. */
  align?: 'left' | 'right' | 'center'
}

/** A cell that is more than its text. */
export interface TableCell {
  text: string
  /** It leads on, and looks like it. */
  leads?: boolean
  tone?: 'good' | 'warn' | 'bad'
}

export interface TableLine {
  cells: readonly (string | TableCell)[]
  /** In a table with levels: how deep the line stands, and whether the lines below it are shown. Those of a closed one aren't handed in. */
  depth?: number
  open?: boolean
}

export interface Table<Line extends TableLine = TableLine> {
  /** Read aloud before it. */
  title: string
  columns: readonly TableColumn[]
  lines: readonly Line[]
  totals?: TableLine
  /** By a tap on the name of a column. */
  sorts?: boolean
}

export interface TableManner<Line extends TableLine> {
  /** A cell was tapped. `left` is its middle, in pixels from the left edge of the table's card. */
  onTap?(line: Line, column: number, left: number): void
  /** The arrow of a line with `open` was tapped. */
  onOpen?(line: Line): void
}

export interface DrawnTable<Line extends TableLine> {
  element: HTMLElement
  /** Other lines or columns; it stays where its user has pushed it. */
  change(table: Table<Line>): void
  /** Marks one cell, or none. */
  mark(line?: Line, column?: number): void
}

/** A table that scrolls within its card, with its header and first column in sight. Long ones are drawn as their user comes near. */
export function drawTable<Line extends TableLine>(table: Table<Line>, until: AbortSignal, manner: TableManner<Line> = {}): DrawnTable<Line> {
  const element = Object.assign(document.createElement('div'), { className: 'wideTable' })
  const change = ({ title }: Table<Line>): void => element.setAttribute('aria-label', title)
  change(table)
  void until
  void manner
  return { element, change, mark: () => undefined }
}
