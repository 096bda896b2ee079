import { contentOf, type FileEntry, type Folder, fromPlugin, startingFolder, type Writer } from '../../../bridges/phone/fileSystem.ts'

type Options = { create: boolean }
/** Finds the folder that paths start from. */
export type Root = () => Promise<Folder>
/** The message for a failure, and the word between the message and the plugin's error number; an empty word leaves out the number. */
type Mistake = readonly [text: string, number: string]

/** Names come from the server too: none may lead out of the app's folder. */
function namesIn(path: string): string[] {
  const names = path.trim().replaceAll('\\', '/').split('/').filter(Boolean)
  if (names.some((name) => /^\.+$/.test(name))) throw new Error(`"${path}" is no path of the app.`)
  return names
}

function fileName(name: string): string {
  const [only, ...more] = namesIn(name)
  if (!only || more.length) throw new Error(`"${name}" is no name for a file.`)
  return only
}

async function getNestedDirectory(
  path: string,
  { create }: Options = { create: false },
  [mistake, number]: Mistake = ['Error while getting directory.', 'ERROR_CODE'],
  root: Root = startingFolder,
): Promise<Folder> {
  let folder = await root()
  for (const name of namesIn(path)) {
    const inside = folder
    folder = await fromPlugin(mistake, (done, failed) => inside.getDirectory(name, { create }, done, failed), number)
  }
  return folder
}

const fileIn = (folder: Folder, name: string, options: Options, [mistake, number]: Mistake): Promise<FileEntry> =>
  fromPlugin(mistake, (done, failed) => folder.getFile(fileName(name), options, done, failed), number)

export async function getFileEntry(
  path: string,
  name: string,
  options: Options = { create: false },
  mistake: Mistake = ['No file found.', ''],
  root?: Root,
): Promise<FileEntry> {
  return fileIn(await getNestedDirectory(path, options, mistake, root), name, options, mistake)
}

/** The address of a file that the phone has. */
export const getFileURL = async (path: string, name: string, root?: Root): Promise<string> =>
  (
    await fileIn(await getNestedDirectory(path, undefined, undefined, root), name, { create: false }, [
      'Error while getting file.',
      'ERROR_CODE',
    ])
  ).toURL()

/** Files that are being written. What is left of them when the app ends in the middle is of no use to anybody. */
export const unfinished = 'orel/unfinished'
const notWritten: Mistake = ['Failed while writing file.', 'Error Code']

/** Writes a file. Gives back its address on the phone. */
export const saveFile = async (content: Blob, path: string, name: string, root?: Root): Promise<string> =>
  saveIn(await getNestedDirectory(path, { create: true }, undefined, root), name, content, root)

/**
 * Writes a file into a folder that the caller has found already. An older file of that name stays until the new one is whole: on a full
 * device the record of a photo, or the rows for work without a network, would be gone.
 */
export async function saveIn(folder: Folder, name: string, content: Blob, root?: Root): Promise<string> {
  const own = fileName(name)
  const [mistake, number] = notWritten
  const place = crypto.getRandomValues(new Uint32Array(4)).join('-')
  const file = await getFileEntry(unfinished, place, { create: true }, notWritten, root)
  try {
    await write(file, content)
    return (await fromPlugin<FileEntry>(mistake, (done, failed) => file.moveTo(folder, own, done, failed), number)).toURL()
  } catch (error) {
    await remove(file).catch(() => {})
    throw error
  }
}

export const readFile = async (path: string, name: string): Promise<File> => contentOf(await getFileEntry(path, name))

/** The names of all that lies in a folder. The folder is made where there is none yet. */
export async function fileNames(path: string): Promise<string[]> {
  const names: string[] = []
  for await (const { name } of entriesOf(await getNestedDirectory(path, { create: true }))) names.push(name)
  return names
}

/** What lies in a folder. The plugin hands it out in portions; an empty portion is the last. */
async function* entriesOf(folder: Folder): AsyncGenerator<Folder | FileEntry> {
  const reader = folder.createReader()
  const more = (): Promise<(Folder | FileEntry)[]> =>
    fromPlugin('Error while reading Directory.', (done, failed) => reader.readEntries(done, failed))
  for (let entries = await more(); entries.length; entries = await more()) yield* entries
}

export const deleteFile = async (path: string, name: string): Promise<void> =>
  remove(await getFileEntry(path, name, { create: false }, ['No file found to delete.', '']))

const remove = (file: FileEntry): Promise<void> => fromPlugin('Error while deleting file.', (done, failed) => file.remove(done, failed))

async function write(file: FileEntry, content: Blob): Promise<void> {
  const [mistake, number] = notWritten
  const writer = await fromPlugin<Writer>(mistake, (done, failed) => file.createWriter(done, failed), number)
  await fromPlugin<void>(
    mistake,
    (done, failed) => {
      writer.onerror = () => failed(writer.error ?? {})
      writer.onwriteend = () => done()
      writer.write(content)
    },
    number,
  )
}

/** Deletes a folder and all that is in it. `spared` is a folder in it that stays, named by its path from there. */
export async function deleteDirectory(path: string, spared = ''): Promise<void> {
  await empty(await getNestedDirectory(path, { create: false }, ['No Directory found to delete.', '']), namesIn(spared))
}

async function empty(folder: Folder, [spared, ...deeper]: string[]): Promise<void> {
  const mistake = 'Error while deleting Directory.'
  if (!spared) return fromPlugin(mistake, (done, failed) => folder.removeRecursively(done, failed))
  for await (const entry of entriesOf(folder)) {
    if (!('getDirectory' in entry)) await remove(entry)
    else if (entry.name !== spared) await empty(entry, [])
    else if (deeper.length) await empty(entry, deeper)
  }
}
