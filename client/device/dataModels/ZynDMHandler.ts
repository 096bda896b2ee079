import { isOnline } from '../../../bridges/phone/network.ts'
import { debug, logged } from '../../../kit/log.ts'
import type { Place } from '../../../kit/stores/noted.ts'
import { dataModelLog, scopeFiles } from '../../../wire/lookups/dataModels.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { tell } from '../../core/news.ts'
import { ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { makeRoom } from '../../core/storage/makeRoom.ts'
import { ownName, presentPlace } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { checkValidity, expiredNames, loadRecords, mergeIntoLog, replaceLog } from './records.ts'
// Shows how far the downloads are that are told here.
import '../downloads/ZynScopeDownloadInfo.ts'
import { text } from '../texts.ts'
import { storeDataModelListForRefresh } from './refreshList.ts'
import { expiredCopies, fetchCopy, isPresent, readCopy, scopeKeyOf } from './scopeCopies.ts'

const quiet = { busy: false } as const

let running = 0

async function downloading<T>(work: () => Promise<T>): Promise<T | undefined> {
  running++
  tell('data models loading', { status: text.downloadInProgress })
  const say = (error: string): void => void ZynAlert.showAlert(`Exception :: ZynDMHandler :: download DataModels [${error}]`)
  const result = await logged('ZynDMHandler', 'downloadDataModels', work, say)
  running--
  if (!running) tell('data models loading', { status: '' })
  return result
}

/** Keeps the names of the objects that work without a network. Whoever opens an object reads them at once. */
async function keepOfflineObjects(names: string, place: Place): Promise<void> {
  const key = `OFFLINE-OBJ-${ownName(session.user.userID)}`
  if (ZynStorage.getLocalItem(key) === names) return
  if (!(await ZynStorage.setItem(key, names)) && (await makeRoom()) && isPresent(place)) await ZynStorage.setItem(key, names)
}

/** Named data sets that the server lets a phone keep. */
export const ZynDMHandler = {
  /** Asks which data models the user may have, and which objects work without a network: after each sign-in that has reached the server. */
  async getDataModelLog(): Promise<void> {
    const place = presentPlace()
    const answer = await ask(dataModelLog, {}, quiet)
    if (answer.kind !== 'reply' || !isPresent(place)) return
    await Promise.all([keepOfflineObjects(answer.reply.objects, place), replaceLog(answer.reply.log)])
  },

  /** Downloads all data models that the server lists, one file after another. */
  async downloadDataModels(): Promise<void> {
    await downloading(async () => {
      const place = presentPlace()
      const answer = await ask(scopeFiles, { name: '', scopeParameters: '' }, quiet)
      if (answer.kind !== 'reply' || !isPresent(place)) return
      const { files, log } = answer.reply
      if (log) await mergeIntoLog(log)
      for (const path of files) {
        if (!isPresent(place)) return
        const file = await fetchCopy({ path, log }, place)
        if (file.kind === 'reply') continue
        if ('message' in file) ZynAlert.showOnce(`RequestException : Error : Reading dataModelXml file${file.message}`)
        // One that is missing or broken keeps no other away. Where no answer comes, the next would wait in vain.
        const isAnswered = file.kind === 'refused' || (file.kind === 'failed' && file.status > 0)
        if (!isAnswered) return
      }
    })
  },

  /** Downloads one data model, for a scope. Gives back its rows; empty when they haven't come. */
  async downloadDataModel(name: string, scopeParameters = '', scopeKey = ''): Promise<string> {
    if (!isOnline()) {
      debug('Requested data model not found. ')
      return ''
    }
    const rows = await downloading(async () => {
      const place = presentPlace()
      const answer = await ask(scopeFiles, { name, scopeParameters }, quiet)
      const [path] = answer.kind === 'reply' ? answer.reply.files : []
      if (answer.kind !== 'reply' || !path || !isPresent(place)) return ''
      const { log } = answer.reply
      const file = await fetchCopy({ path, log, model: name, scopeKey, scope: scopeParameters }, place)
      if (file.kind !== 'reply') return ''
      if (!isPresent(place)) return file.reply
      const noted = [log && mergeIntoLog(log), scopeParameters && storeDataModelListForRefresh(`${name}$$${scopeParameters}`)]
      await Promise.all(noted)
      return file.reply
    })
    return rows ?? ''
  },

  /** Fetches a data model anew for a scope in which it was used before. False: newer rows couldn't be had. */
  async refreshScope(name: string, scope: string): Promise<boolean> {
    return (await ZynDMHandler.downloadDataModel(name, scope, await scopeKeyOf(name, scope))) !== ''
  },

  /** Fetches anew the data models whose time is over. */
  async updateInvalidDatamodels(): Promise<void> {
    await loadRecords()
    for (const name of new Set([...expiredNames(), ...(await expiredCopies())])) await ZynDMHandler.downloadDataModel(name)
  },

  /** The rows that this phone has of a data model, as JSON; empty without any that may still be used. */
  async getKeptModel(name: string, scopeKey = ''): Promise<string> {
    await loadRecords()
    return checkValidity(name) ? readCopy(name, scopeKey) : ''
  },

  /** The rows of a data model as JSON, in "DETAILS" or bare; empty when there are none to be had. `refresh`: newer ones if there is a network. */
  async getDataModel(name: string, scopeKey = '', scopeParameters = '', refresh = false): Promise<string> {
    const kept = await ZynDMHandler.getKeptModel(name, scopeKey)
    if (kept && (!refresh || !isOnline())) return kept
    // The server may have newer rows for the phone, which don't come now: until their own day is over those from before will do.
    return (await ZynDMHandler.downloadDataModel(name, scopeParameters, scopeKey)) || readCopy(name, scopeKey)
  },
}
