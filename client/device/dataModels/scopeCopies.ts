import { hasFileSystem } from '../../../bridges/phone/fileSystem.ts'
import { oneByOne } from '../../../kit/oneByOne.ts'
import { scopeFile } from '../../../wire/lookups/dataModels.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { session } from '../../core/session.ts'
import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { readFile, saveFile } from '../files.ts'
import { modelOfFile } from './records.ts'

const usesFiles = (): boolean => session.page.callerInterface === 'MOBILE' && !session.hostedMode && hasFileSystem()
const folder = (): string => `scopeData/${ownName(session.user.userID)}`
/** Where the phone keeps no files. */
const textKey = (file: string): string => `DATA_MODEL_STR-${file}`

/** Which file holds a copy: the server names the files of scopes as it likes. */
const listKey = 'DATA_MODEL_FILES'
const readFileList = async (): Promise<Record<string, string>> => JSON.parse((await ZynStorage.getItem(listKey)) || '{}')
const inTurn = oneByOne()
/** A form may ask for several at once. */
const noteFile = (copy: string, file: string): Promise<boolean> =>
  inTurn(async () => ZynStorage.setItem(listKey, JSON.stringify({ ...(await readFileList()), [copy]: file })))

/** A data model has a copy for each scope that was asked for. */
export const copyName = (model: string, scopeKey = ''): string => (scopeKey ? `${model}?${scopeKey}` : model)

/** Fetches a file; the copy from before stays until a whole one has come. */
export async function fetchCopy(path: string, copy?: string): Promise<Answer<string>> {
  const answer = await ask(scopeFile, { path }, { busy: false })
  if (answer.kind !== 'reply') return answer
  const file = path.trim().split('/').at(-1) ?? ''
  if (usesFiles()) await saveFile(new Blob([answer.reply]), folder(), file)
  else if (!(await ZynStorage.setItem(textKey(file), answer.reply))) throw new Error('There is no room on this device.')
  await noteFile(copy ?? modelOfFile(file.replace(/\.\w+$/, '')), file)
  return answer
}

/** Empty when there is none. */
export async function readCopy(copy: string): Promise<string> {
  const file = (await readFileList())[copy]
  if (!file) return ''
  return usesFiles()
    ? readFile(folder(), file).then(
        (found) => found.text(),
        () => '',
      )
    : ZynStorage.getItem(textKey(file))
}
