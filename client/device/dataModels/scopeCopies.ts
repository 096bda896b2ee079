import { hasFileSystem } from '../../../bridges/phone/fileSystem.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { scopeFile } from '../../../wire/lookups/dataModels.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { readFile, saveFile } from '../files.ts'
import { expiryIn, hasExpired, modelOfFile } from './records.ts'

const usesFiles = (): boolean => session.page.callerInterface === 'MOBILE' && !session.hostedMode && hasFileSystem()
const folder = (): string => `scopeData/${ownName(session.user.userID)}`
/** Two sites have different rows under the same name. */
const siteFolder = (): string => `${folder()}/${session.application.siteCode}`
/** Where the phone keeps no files. Each site has texts of its own anyway. */
const textKey = (file: string): string => `DATA_MODEL_STR-${file}`

/** Where a copy lies: the server names the files of scopes as it likes. */
interface Copy {
  file: string
  /** The date with which it came. What the server says later holds for newer rows, not for these. */
  expires: string
}

/** A text names a file of before there were folders for sites; it had no date of its own. */
type Noted = Copy | string
const listKey = 'DATA_MODEL_FILES'
const readFileList = async (): Promise<Record<string, Noted>> => JSON.parse((await ZynStorage.getItem(listKey)) || '{}')
const inTurn = oneByOne()
/** A form may ask for several at once. */
const noteFile = (name: string, copy: Copy): Promise<boolean> =>
  inTurn(async () => ZynStorage.setItem(listKey, JSON.stringify({ ...(await readFileList()), [name]: copy })))

/** A data model has a copy for each scope that was asked for. */
const copyName = (model: string, scopeKey = ''): string => (scopeKey ? `${model}?${scopeKey}` : model)

/** Fetches a file; the copy from before stays until a whole one has come. `log`: what the server has said of it just now. */
export async function fetchCopy(path: string, log: string, model = modelOfPath(path), scopeKey = ''): Promise<Answer<string>> {
  const answer = await ask(scopeFile, { path }, { busy: false })
  if (answer.kind !== 'reply') return answer
  const file = fileOf(path)
  if (usesFiles()) await saveFile(new Blob([answer.reply]), siteFolder(), file)
  else if (!(await ZynStorage.setItem(textKey(file), answer.reply))) throw new Error('There is no room on this device.')
  await noteFile(copyName(model, scopeKey), { file, expires: expiryIn(log, model) })
  return answer
}

const fileOf = (path: string): string => path.trim().split('/').at(-1) ?? ''
const modelOfPath = (path: string): string => modelOfFile(fileOf(path).replace(/\.\w+$/, ''))

/** Data models whose rows have had their time, but for those of scopes: nobody knows which of these are still wanted. */
export async function expiredCopies(): Promise<string[]> {
  const copies = Object.entries(await readFileList())
  return copies.flatMap(([name, copy]) => (typeof copy === 'object' && !name.includes('?') && hasExpired(copy.expires) ? name : []))
}

/** Empty when there is none, or its time is over. */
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
