import { hasFileSystem } from '../../../bridges/phone/fileSystem.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { readObject } from '../../../kit/texts/readObject.ts'
import { scopeFile } from '../../../wire/lookups/dataModels.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { readFile, saveFile } from '../files/files.ts'
import { expiryIn, hasExpired, modelOfFile } from './records.ts'

const usesFiles = (): boolean => session.page.callerInterface === 'MOBILE' && !session.hostedMode && hasFileSystem()
const folder = (): string => `scopeData/${ownName(session.user.userID)}`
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
const readFileList = async (): Promise<Record<string, Noted>> =>
  (readObject(await ZynStorage.getItem(listKey)) ?? {}) as Record<string, Noted>
const inTurn = oneByOne()
/** One after another, for a form may ask for several data models at once. */
const noteFile = (name: string, copy: Copy): Promise<boolean> =>
  inTurn(async () => ZynStorage.setItem(listKey, JSON.stringify({ ...(await readFileList()), [name]: copy })))

/** A data model has a copy for each scope that was asked for. */
const copyName = (model: string, scopeKey = ''): string => (scopeKey ? `${model}?${scopeKey}` : model)

/** Fetches a file; the copy from before stays until a whole one has come. `log`: what the server has just said of the data model. */
export async function fetchCopy(path: string, log: string, model = modelOfPath(path), scopeKey = '', scope = ''): Promise<Answer<string>> {
  const answer = await ask(scopeFile, { path }, { busy: false })
  if (answer.kind !== 'reply') return answer
  const file = fileOf(path)
  if (usesFiles()) await saveFile(new Blob([answer.reply]), siteFolder(), file)
  else if (!(await ZynStorage.setItem(textKey(file), answer.reply))) throw new Error('There is no room on this device.')
  await noteFile(copyName(model, scopeKey), { file, expires: expiryIn(log, model), ...(scope && { scope }) })
  return answer
}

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
  const found = (await readFileList())[copyName(model, scopeKey)]
  if (!found) return ''
  const { file, expires } = typeof found === 'string' ? { file: found, expires: '' } : found
  if (hasExpired(expires)) return ''
  return usesFiles()
    ? readFile(typeof found === 'string' ? folder() : siteFolder(), file).then(
        (found) => found.text(),
        () => '',
      )
    : ZynStorage.getItem(textKey(file))
}
