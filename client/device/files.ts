import { contentOf, type FileEntry, type Folder, fromPlugin, startingFolder, type Writer } from '../../bridges/phone/fileSystem.ts'

type Options = { create: boolean }

/** Names come from the server too: none may lead out of the app's folder. */
function namesIn(path: string): string[] {
  const names = path.trim().replaceAll('\\', '/').split('/').filter(Boolean)
  if (names.some((name) => /^\.+$/.test(name))) throw new Error(`"${path}" is no path of the app.`)
  return names
}

export async function getNestedDirectory(path: string, { create }: Options = { create: false }): Promise<Folder> {
  let folder = await startingFolder()
  for (const name of namesIn(path)) {
    const inside = folder
    folder = await fromPlugin('Error while getting directory.', (done, failed) => inside.getDirectory(name, { create }, done, failed))
  }
  return folder
}

export async function getFileEntry(
  path: string,
  name: string,
  options: Options = { create: false },
  [mistake, number]: [string, string] = ['No file found.', ''],
): Promise<FileEntry> {
  const [only, ...more] = namesIn(name)
  if (!only || more.length) throw new Error(`"${name}" is no name for a file.`)
  const folder = await getNestedDirectory(path, options)
  return fromPlugin(mistake, (done, failed) => folder.getFile(only, options, done, failed), number)
}

/** The address on the phone of a file that lies there. */
export const getFileURL = async (path: string, name: string): Promise<string> =>
  (await getFileEntry(path, name, { create: false }, ['Error while getting file.', 'ERROR_CODE'])).toURL()

/** Answers with its address on the phone. */
export const saveFile = async (content: Blob, path: string, name: string): Promise<string> =>
  fill(await getFileEntry(path, name, { create: true }), content)

/** The same for a file that is found already. */
export async function fill(file: FileEntry, content: Blob): Promise<string> {
  try {
    await write(file, content)
  } catch (error) {
    // Half a file would pass for a whole one.
    await remove(file).catch(() => {})
    throw error
  }
  return file.toURL()
}

export const readFile = async (path: string, name: string): Promise<File> => contentOf(await getFileEntry(path, name))

/** What lies in a folder, which is made where there is none yet. */
export async function fileNames(path: string): Promise<string[]> {
  const names: string[] = []
  for await (const { name } of entriesOf(await getNestedDirectory(path, { create: true }))) names.push(name)
  return names
}

/** The plugin hands them out in portions; an empty one is the last. */
async function* entriesOf(folder: Folder): AsyncGenerator<Folder | FileEntry> {
  const reader = folder.createReader()
  const more = (): Promise<(Folder | FileEntry)[]> =>
    fromPlugin('Error while reading Directory.', (done, failed) => reader.readEntries(done, failed))
  for (let entries = await more(); entries.length; entries = await more()) yield* entries
}

export const deleteFile = async (path: string, name: string): Promise<void> => remove(await getFileEntry(path, name))

const remove = (file: FileEntry): Promise<void> => fromPlugin('Error while deleting file.', (done, failed) => file.remove(done, failed))

async function write(file: FileEntry, content: Blob): Promise<void> {
  const ask = <Result>(work: Parameters<typeof fromPlugin<Result>>[1]): Promise<Result> =>
    fromPlugin('Failed while writing file.', work, 'Error Code')
  const writer = await ask<Writer>((done, failed) => file.createWriter(done, failed))
  const step = (begin: () => void): Promise<void> =>
    ask((done, failed) => {
      writer.onerror = () => failed(writer.error ?? {})
      writer.onwriteend = () => done()
      begin()
    })
  await step(() => writer.write(content))
  // The file may have been longer before.
  await step(() => writer.truncate(content.size))
}

/** Deletes a folder and all that is in it, but for the folder that is spared, named by its path from there. */
export async function deleteDirectory(path: string, spared = ''): Promise<void> {
  await empty(await getNestedDirectory(path), namesIn(spared))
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
