import { amongValuesOf, forgetSqlStore, hasSqlStore } from '../../../client/core/storage/keptForUser.ts'
import { loadLibrary } from './database.ts'

/** Deletes the SQL store of a user who leaves this device, unless records wait in it to be sent. */
export async function forgetStore(owner: string): Promise<void> {
  if (!amongValuesOf(owner, hasSqlStore)) return
  const { JsStorageDb } = await loadLibrary()
  amongValuesOf(owner, () => {
    const database = new JsStorageDb('local')
    const isPrepared = database.selectValue("SELECT 1 FROM sqlite_master WHERE name = 'OFFLINE_DATA_ID'")
    const waits = isPrepared && database.selectValue('SELECT 1 FROM OFFLINE_DATA_ID')
    database.close()
    if (!waits) forgetSqlStore()
  })
}
