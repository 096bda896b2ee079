import type { BindableValue, Database, SqlValue } from '@sqlite.org/sqlite-wasm'

export type Row = Record<string, SqlValue>
/** What a statement has selected, and how many rows it has changed. */
export interface Result {
  rows: Row[]
  changed: number
}

/** The web view's own SQL store is gone; this one lies in the key-value store and lasts as long. */
async function openDatabase(): Promise<Database> {
  const { default: load } = await import('@sqlite.org/sqlite-wasm')
  const { oo1 } = await load()
  return new oo1.JsStorageDb('local')
}

let opening: Promise<Database> | undefined

/** Loaded with the first call: most pages need none. */
export function open(): Promise<Database> {
  opening ??= openDatabase().catch((error) => {
    opening = undefined
    throw error
  })
  return opening
}

/** Runs a statement as it stands. The client's own bind their values. */
export async function run(statement: string, values?: BindableValue[]): Promise<Result> {
  const database = await open()
  const before = database.changes(true)
  const rows: Row[] = []
  database.exec({ sql: statement, bind: values?.length ? values : undefined, rowMode: 'object', resultRows: rows })
  return { rows, changed: Number(database.changes(true)) - Number(before) }
}
