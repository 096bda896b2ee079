import { debug } from '../log.ts'
import { within } from '../within.ts'

/** An expected end: the database did not open, or the device did not carry a request out (no room, mostly). */
export class DatabaseError extends Error {
  constructor(
    readonly step: 'open' | 'device',
    readonly reason: unknown,
  ) {
    super(reason instanceof Error ? reason.message : String(reason))
  }
}

type Upgrade = (database: IDBDatabase) => void

/** In milliseconds. Some web views never answer the first request to open, and their users would wait with it. */
const patience = 5000

/** A database of the indexed store: opened on first use, let go when another page wants to change it. */
export class Database {
  private opened?: Promise<IDBDatabase>
  /** Called when the browser has ended the connection: mostly because it has emptied the device's stores. */
  onLost?: () => void

  constructor(
    private readonly name: string,
    /** Makes the stores of a new database. */
    private readonly prepare: Upgrade,
    /** 'strict': a write is on the disk before it counts as kept. */
    private readonly durability: IDBTransactionDurability = 'default',
  ) {}

  /**
   * One request in a transaction of its own, in the order of the calls. Answers once the device has kept what was written. Of several
   * stores the request gets the first; the others are within reach of its transaction.
   */
  async run<T>(
    stores: string | readonly string[],
    mode: IDBTransactionMode,
    request: (store: IDBObjectStore) => IDBRequest<T>,
    durability = this.durability,
  ): Promise<T> {
    const start = async (): Promise<T> =>
      carryOut((await this.open()).transaction(stores, mode, { durability }), [stores].flat()[0]!, request)
    return start().catch((error) => {
      // The connection had ended: another page changed the database, or the phone had put the app to sleep.
      if (error.name !== 'InvalidStateError') throw error
      this.opened = undefined
      return start()
    })
  }

  /** Changes the stores themselves until `done` says that they are as they should be; other pages let the database go for it. */
  async change(done: (database: IDBDatabase) => boolean, upgrade: Upgrade): Promise<void> {
    for (let database = await this.open(); !done(database); database = await this.open()) {
      database.close()
      this.opened = this.connect(upgrade, database.version + 1)
      await this.opened.catch((error: DatabaseError) => {
        this.opened = undefined
        // Another page was quicker and has raised the version: look again.
        if ((error.reason as Error).name !== 'VersionError') throw error
      })
    }
  }

  private open(): Promise<IDBDatabase> {
    if (!this.opened) {
      this.opened = this.connect(this.prepare)
      this.opened.catch(() => {
        this.opened = undefined
      })
    }
    return this.opened
  }

  private connect(upgrade: Upgrade, version?: number): Promise<IDBDatabase> {
    const opening = new Promise<IDBDatabase>((done, fail) => {
      const request = indexedDB.open(this.name, version)
      request.onupgradeneeded = () => upgrade(request.result)
      request.onblocked = () => debug(`${this.name} can't be changed: another page holds it open.`)
      request.onerror = () => fail(request.error)
      request.onsuccess = () => {
        const database = request.result
        const letGo = (): void => {
          database.close()
          this.opened = undefined
        }
        database.onversionchange = letGo
        database.onclose = () => {
          letGo()
          this.onLost?.()
        }
        done(database)
      }
    })
    return within(patience, opening).catch((error) => {
      opening.then(
        (late) => late.close(),
        () => {},
      )
      throw new DatabaseError('open', error)
    })
  }
}

function carryOut<T>(transaction: IDBTransaction, store: string, request: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const asked = request(transaction.objectStore(store))
  return new Promise((done, fail) => {
    transaction.oncomplete = () => done(asked.result)
    transaction.onabort = () => fail(new DatabaseError('device', transaction.error))
  })
}
