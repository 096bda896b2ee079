import { allContentTypes } from '../../client/collab/documents/contentTypes.ts'
import { metadataKeys } from '../../client/collab/documents/metadataKeys.ts'
import { session } from '../../client/core/session.ts'
import { offer } from '../../kit/window.ts'
import type { deviceFiles } from './deviceFiles.ts'
import { pluginNamespace } from './plugins/namespace.ts'
import type { keyValueTable, webdb } from './webdb/keyValueTable.ts'
import type { statements } from './webdb/statements.ts'
import { zynoffline } from './zynoffline.ts'

/** Through which a component tells those who have placed it. */
export interface Emitter {
  subscribe(hear: (event: unknown) => void): unknown
  emit(event: unknown): void
}

export interface Config {
  put(key: string, value: unknown): void
}

interface Host {
  /** Handed back as it is. */
  pluginMI: unknown
  pluginEvtEmitter: new () => Emitter
  pluginConfig: new () => Config
  has?(name: string): boolean
}

/** What the component host puts on the page, once it is there, and where it finds its server. */
interface Page {
  HostPlugin?: Host & {
    loadPlugin(name: string, config: object, handle: unknown, emitter: Emitter): { instance: unknown }
    destroyPlugin(name: string): void
    detachPlugin(name: string): void
  }
  HostDashboard?: Host & {
    loadDashboard(entry: 'dashboard' | 'dashboard-filter', config: Config, handle: unknown, emitter: Emitter): void
    destroyDashboard(entry: 'dashboard', name: string): void
    detachDashboard(entry: 'dashboard', name: string): void
    onTabChange: Emitter
  }
  qvHostURL: string
  hostURL: string
}

export const page: Page = Object.assign(window, { qvHostURL: '', hostURL: '' })

type Call = (...given: never[]) => unknown
type Functions = Record<string, Call>

/** Loaded with the first call: their callers are answered by callbacks anyway. */
const later = <All extends Functions>(load: () => Promise<All>, names: Record<keyof All & string, true>): Functions =>
  Object.fromEntries(Object.keys(names).map((name) => [name, async (...given: never[]) => (await load())[name]?.(...given)]))

/** What page scripts find the client's plugins in. */
export const zynplugin = {
  ...pluginNamespace({
    keys: metadataKeys,
    contentTypes: allContentTypes,
    load: async () => (await import('../../client/collab/documents/mainEdition/mainEdition.ts')).mainEdition,
  }),
  device: {
    file: later<typeof deviceFiles>(async () => (await import('./deviceFiles.ts')).deviceFiles, {
      fileExists: true,
      downloadFile: true,
      downloadFileURL: true,
    }),
  },
}

/** Page scripts take a page that can't name its server for one that the server itself has sent. */
export function offerNamespace(): void {
  offer({ zynplugin }, { scriptsOnly: true })
  if (!session.hostedMode) offer({ _getHostURL: () => session.server.hostUrl.replace(/\/+$/, '') }, { scriptsOnly: true })
}

/** Whichever function opens the database, page scripts find it in `zynstorage.webdb.db` from then on. */
let opened: { database: unknown } = { database: null }
async function sqlStore() {
  opened = (await import('./webdb/database.ts')).opened
  return { ...(await import('./webdb/keyValueTable.ts')), ...(await import('./webdb/statements.ts')) }
}

/** What pages keep for themselves on the device, and reckon without the server. */
export function offerStores(): void {
  const texts = later<typeof keyValueTable>(async () => (await sqlStore()).keyValueTable, {
    init: true,
    createTBLTranDetails: true,
    setStorageItem: true,
    getStorageItem: true,
    removeStorageItem: true,
    getStorageItemLenght: true,
    getStorageItemKey: true,
    getStorageKeys: true,
  })
  const sql = later<typeof statements>(async () => (await sqlStore()).statements, {
    createTable: true,
    insertValueIntoTbl: true,
    deleteRecordFrmTbl: true,
    selectRecord: true,
    selectOfflineDataId: true,
    countTotRows: true,
    checkRecord: true,
    selectAllOfflineDataIds: true,
  })
  const store = {
    ...later<typeof webdb>(async () => (await sqlStore()).webdb, {
      open: true,
      createTable: true,
      setStorageItem: true,
      getStorageItem: true,
      updateStorageItem: true,
    }),
    get db() {
      return opened.database
    },
  }
  const cursors = {
    deleteIDBRecord: (store: IDBObjectStore, key: IDBValidKey) => store.delete(key),
    continueCursor: (cursor: IDBCursor) => cursor.continue(),
  }
  offer({ ...texts, ...sql, ...cursors, ...zynoffline, zynstorage: { webdb: store } }, { scriptsOnly: true })
}
