/*
 * Keeps named texts in an SQL table of the signed-in user and offers them to page scripts in two
 * forms, `webdb` and `keyValueTable`. Calls go through `runOnStorage`, which prepares the table,
 * and on to `run`, which opens the database of the present user. Answers reach scripts as texts
 * through callbacks. Failures are written to the debug log instead of being thrown, except that
 * `init` shows an alert when the database can't be opened.
 */
import { ZynAlert } from '../../../client/core/frame/popups/ZynAlert.ts'
import { debug, errorText } from '../../../kit/log.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { createOfflineIds, open, type Result, run } from './database.ts'

export type Hear = (answer: string) => void
export const silent: Hear = () => {}

/**
 * KEY is not declared unique, so the table itself accepts a key twice; keeping it single is up to
 * `keyValueTable.setStorageItem`.
 */
const createStorage = 'CREATE TABLE IF NOT EXISTS ZYNSTORAGE( KEY, DATA ) '

/**
 * Used in `catch`, it turns a failure into a promise that resolves with undefined.
 */
const toldError = (error: unknown): void => debug(`There has been an error: ${errorText(error)}`)

/** Scripts of the page call early: the table is there whether or not anybody has prepared it. */
async function runOnStorage(statement: string, ...values: string[]): Promise<Result> {
  // Repeated before each statement, because the user may have changed since the last one and his
  // database may not have the table yet.
  await run(createStorage)
  return run(statement, values)
}

const insert = (key: string, value: string): Promise<Result> => runOnStorage('INSERT INTO ZYNSTORAGE( KEY, DATA ) VALUES (?,?)', key, value)
const update = (key: string, value: string): Promise<Result> => runOnStorage('UPDATE ZYNSTORAGE SET DATA = ? WHERE KEY = ?', value, key)
/**
 * A key without a row reads as an empty text, so a script can't tell it from a stored empty text.
 */
const read = async (key: string): Promise<string> =>
  String((await runOnStorage('SELECT DATA FROM ZYNSTORAGE WHERE KEY = ?', key)).rows[0]?.DATA ?? '')

function answer(work: Promise<string>, success: Hear = silent, error: Hear = silent, mistake = 'There has been an error: '): Promise<void> {
  // Both handlers go into one `then`: an exception thrown by `success` rejects the returned
  // promise and is not reported to `error`.
  return work.then(success, (reason) => {
    debug(mistake + errorText(reason))
    error(errorText(reason))
  })
}

const createTBLTranDetails = (): Promise<void> =>
  run(createOfflineIds).then(
    ({ changed }) => debug(`===onSucceTest======[${changed}]`),
    (error) => debug(`===onErrorTest======[${errorText(error)}]`),
  )

/** What scripts find in `zynstorage.webdb`. */
export const webdb = {
  open,
  createTable: (): Promise<unknown> => run(createStorage).catch(toldError),
  // Adds a row each time, also for a key that exists; `updateStorageItem` in turn changes nothing
  // for a key without a row.
  setStorageItem: (key: string, value: string): Promise<void> => insert(key, value).then(() => debug('Success!! '), toldError),
  getStorageItem: (key: string, success?: Hear, error?: Hear): Promise<void> => answer(read(key), success, error),
  updateStorageItem: (key: string, value: string): Promise<unknown> => update(key, value).catch(toldError),
}

/**
 * No order is asked for, so an index for `getStorageItemKey` holds only until the table changes.
 */
const keys = async (): Promise<string[]> => (await runOnStorage('SELECT KEY FROM ZYNSTORAGE')).rows.map(({ KEY }) => String(KEY))

/** Two calls for a new key that come together must not both insert it. */
const inTurn = oneByOne()

/** Named texts, for scripts of the page. */
export const keyValueTable = {
  async init(): Promise<void> {
    try {
      await open()
    } catch (error) {
      // Without a database neither table can be made, so preparation ends here.
      await ZynAlert.showAlert(`Inside open db :::: ${errorText(error)}`)
      return
    }
    await webdb.createTable()
    await createTBLTranDetails()
  },
  createTBLTranDetails,
  // An update that changes 0 rows means that the key is new, and only then is it inserted. Both
  // steps take a single turn, or two calls could each see 0.
  setStorageItem: (key: string, value: string): Promise<unknown> =>
    inTurn(async () => (await update(key, value)).changed || insert(key, value)).catch(toldError),
  getStorageItem: webdb.getStorageItem,
  removeStorageItem: (key: string): Promise<unknown> => runOnStorage('DELETE FROM ZYNSTORAGE WHERE KEY = ?', key).catch(toldError),
  getStorageItemLenght: (success?: Hear, error?: Hear): Promise<void> =>
    answer(
      keys().then((all) => String(all.length)),
      success,
      error,
    ),
  // An index beyond the last key answers with an empty text.
  getStorageItemKey: (index: number, success?: Hear, error?: Hear): Promise<void> =>
    answer(
      keys().then((all) => all[index] ?? ''),
      success,
      error,
    ),
  // The mark stands before each key, the first too, so splitting the answer at it yields an empty
  // piece at the start.
  getStorageKeys: (success?: Hear, error?: Hear): Promise<void> =>
    answer(
      keys().then((all) => all.map((key) => `~~~${key}`).join('')),
      success,
      error,
      'There has been an error in getKeys() funcation : ',
    ),
}
