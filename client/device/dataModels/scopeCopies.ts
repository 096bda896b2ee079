import { hasFileSystem } from '../../../bridges/phone/fileSystem.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { nameOfPlace, ownerOfPlace, type Place } from '../../../kit/stores/noted.ts'
import { sha256Digest } from '../../../kit/texts/digest.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { scopeFile } from '../../../wire/lookups/dataModels.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { presentPlace } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { deleteDirectory, fileNames, readFile, saveFile } from '../files/files.ts'
import { expiryIn, hasExpired, modelOfFile } from './records.ts'

const usesFiles = (): boolean => session.page.callerInterface === 'MOBILE' && !session.hostedMode && hasFileSystem()
const folder = (): string => `scopeData/${nameOfPlace({ ...presentPlace(session.user.userID), site: null })}`
/** Two sites have different rows under the same name. */
const siteFolder = (): string => `${folder()}/${session.application.siteCode}`
/** The key of a copy where the phone keeps no files. Texts are stored site by site anyway. */
const textKey = (file: string): string => `DATA_MODEL_STR-${file}`

/** Where a copy lies: the server names the files of scopes as it likes. */
interface Copy {
  file: string
  /** Until when these rows may be used, as the server said with them. A later date of the server is for newer rows. */
  expires: string
  /** What the server was told of the scope: by that its user finds it again. */
  scope?: string
}

/** A bare text names the file of an older copy, from before each site had a folder: such a copy has no date. */
type Noted = Copy | string
const listKey = 'DATA_MODEL_FILES'
const nameOfFile = (copy: Noted): string => (typeof copy === 'string' ? copy : copy.file)

async function readFileList(place = presentPlace()): Promise<Record<string, Noted>> {
  const all = Object.entries((readObject(await ZynStorage.getItem(listKey, place)) ?? {}) as Record<string, Noted>)
  // Older versions could keep a part of a list in the file of the whole one: nobody knows whose rows are in it.
  const files = all.map(([, copy]) => nameOfFile(copy)).sort()
  const common = new Set(files.filter((file, index) => file === files[index + 1]))
  return Object.fromEntries(all.filter(([, copy]) => !common.has(nameOfFile(copy))))
}

const inTurn = oneByOne()
/** One after another, for a form may ask for several data models at once. */
const noteFile = (name: string, copy: Copy, place: Place): Promise<boolean> =>
  inTurn(async () => ZynStorage.setItem(listKey, JSON.stringify({ ...(await readFileList(place)), [name]: copy }), place))

/** A data model has a copy for each scope that was asked for. */
const copyName = (model: string, scopeKey = ''): string => (scopeKey ? `${model}?${scopeKey}` : model)

/**
 * The whole list lies under the name of the server's file. Some servers call those of its parts alike, so a part is named after its scope, which may
 * be longer than the name of a file.
 */
const fileFor = (path: string, model: string, scopeKey: string): string =>
  scopeKey ? `${sha256Digest(copyName(model, scopeKey))}.json` : fileOf(path)

/** What is fetched: all that the server has of a data model, or the part for a scope. */
interface Wanted {
  path: string
  /** What the server has just said of the data model. */
  log: string
  model?: string
  scopeKey?: string
  scope?: string
}

/**
 * Fetches a file; the copy from before stays until a whole one has come. `place`: where its user was when he wanted it. Rows that come when he
 * works elsewhere aren't kept, for the server may mean those of either place.
 */
export async function fetchCopy(
  { path, log, model = modelOfPath(path), scopeKey = '', scope }: Wanted,
  place: Place,
): Promise<Answer<string>> {
  const answer = await ask(scopeFile, { path }, { busy: false })
  if (answer.kind !== 'reply' || !isPresent(place)) return answer
  const file = fileFor(path, model, scopeKey)
  if (usesFiles()) await saveFile(new Blob([answer.reply]), siteFolder(), file)
  else if (!(await ZynStorage.setItem(textKey(file), answer.reply, place))) throw new Error('There is no room on this device.')
  await noteFile(copyName(model, scopeKey), { file, expires: expiryIn(log, model), ...(scope && { scope }) }, place)
  return answer
}

/** Whether its user still works there. */
export const isPresent = (place: Place): boolean => nameOfPlace(presentPlace()) === nameOfPlace(place)

/** Under which key the copy for a scope lies. One that was only announced gets the scope itself, for without a key it would be the whole list. */
export async function scopeKeyOf(model: string, scope: string): Promise<string> {
  if (!scope) return ''
  const copies = Object.entries(await readFileList())
  const found = copies.find(([name, copy]) => name.split('?')[0] === model && typeof copy === 'object' && copy.scope === scope)
  return found?.[0].slice(model.length + 1) ?? scope
}

const fileOf = (path: string): string => path.trim().split('/').at(-1) ?? ''
const modelOfPath = (path: string): string => modelOfFile(fileOf(path).replace(/\.\w+$/, ''))

/** Data models whose copies have expired. Copies for a scope are left out: nobody knows which of them are still wanted. */
export async function expiredCopies(): Promise<string[]> {
  const copies = Object.entries(await readFileList())
  return copies.flatMap(([name, copy]) => (typeof copy === 'object' && !name.includes('?') && hasExpired(copy.expires) ? name : []))
}

/** The rows of a copy; empty when there is no copy, or it has expired. */
export async function readCopy(model: string, scopeKey = ''): Promise<string> {
  const [place, common, own] = [presentPlace(), folder(), siteFolder()]
  const found = (await readFileList(place))[copyName(model, scopeKey)]
  if (!found) return ''
  const { file, expires } = typeof found === 'string' ? { file: found, expires: '' } : found
  if (hasExpired(expires)) return ''
  return usesFiles()
    ? readFile(typeof found === 'string' ? common : own, file).then(
        (found) => found.text(),
        () => '',
      )
    : ZynStorage.getItem(textKey(file), place)
}

/** Deletes all copies of users who have left this device, wherever they have worked. */
export async function forgetCopies(owners: readonly string[]): Promise<void> {
  const own = (await fileNames('scopeData')).filter((name) => owners.includes(ownerOfPlace(name)))
  await Promise.all(own.map((name) => deleteDirectory(`scopeData/${name}`)))
}
