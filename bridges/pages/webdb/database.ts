import type { BindableValue, Database, SqlValue } from '@sqlite.org/sqlite-wasm'
import binary from '@sqlite.org/sqlite-wasm/sqlite3.wasm?url'

export type Row = Record<string, SqlValue>
/** What a statement has selected, and how many rows it has changed. */
export interface Result {
  rows: Row[]
  changed: number
}

/** What the library reads, and takes off the page, each time that it loads its binary. */
type Page = { sqlite3InitModuleState?: { wasmFilename: string } }
let state: Page['sqlite3InitModuleState']

/** Null until the first call that needs it. */
export const opened: { database: Database | null } = { database: null }

/** The web view's own SQL store is gone; this one lies in the key-value store and lasts as long. */
async function openDatabase(): Promise<Database> {
  const { default: load } = await import('@sqlite.org/sqlite-wasm')
  const page = globalThis as Page
  state ??= page.sqlite3InitModuleState
  // The build gives the binary a name of its own.
  page.sqlite3InitModuleState = state && Object.assign(state, { wasmFilename: binary })
  const { oo1 } = await load()
  opened.database = new oo1.JsStorageDb('local')
  return opened.database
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
