/** A row by its field names. */
export type RowMap = Record<string, string>

/** The rows of further forms by the parent row that they belong to. Each editor has its own. */
export class SubFormRowStore {
  readonly #rows = new Map<string, readonly RowMap[]>()

  get = (formNo: number, parent: string): readonly RowMap[] => this.#rows.get(JSON.stringify([formNo, parent])) ?? []
  set = (formNo: number, parent: string, rows: readonly RowMap[]): void => void this.#rows.set(JSON.stringify([formNo, parent]), rows)
  clear = (): void => this.#rows.clear()
}
