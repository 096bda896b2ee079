import { contentOf, entryAt, type FileEntry, type Folder, fromPlugin, startingFolder, type Writer } from '../../bridges/phone/fileSystem.ts'

const folder = async (name: string): Promise<Folder> => {
  const start = await startingFolder()
  return fromPlugin(`No folder ${name}.`, (done, failed) => start.getDirectory(name, { create: true }, done, failed))
}

/** The phone's own folder, where its user finds what apps have saved for him. */
export const makeDownloadFolder = (): Promise<unknown> => folder('Download')

/** A phone names what was chosen or taken by its address. Files of the same name come from different folders. */
async function addressOf(file: File): Promise<string> {
  const mistake = `${file.name} can't be kept.`
  const pictures = await folder('Pictures')
  const own = `${Date.now()}-${Math.random()}`
  const place = await fromPlugin<Folder>(mistake, (done, failed) => pictures.getDirectory(own, { create: true }, done, failed))
  const entry = await fromPlugin<FileEntry>(mistake, (done, failed) => place.getFile(file.name, { create: true }, done, failed))
  const writer = await fromPlugin<Writer>(mistake, (done, failed) => entry.createWriter(done, failed))
  await new Promise<void>((done) => {
    writer.onwriteend = done
    writer.write(file)
  })
  return entry.toURL()
}

/** The browser's own choice of files. */
const choose = (how: { accept: string; capture?: string; multiple?: boolean }): Promise<File[]> =>
  new Promise((chosen, cancelled) => {
    const choice = Object.assign(document.createElement('input'), { type: 'file', ...how })
    choice.onchange = () => chosen([...choice.files!])
    choice.oncancel = () => cancelled('No file selected.')
    choice.click()
  })

/** A picture from the camera, or from the disk of a computer that has none. Where a phone is full, nothing lies at the address. */
export async function takePicture({ source }: { source?: string } = {}): Promise<string> {
  const [picture] = await choose({ accept: 'image/*', ...(source === 'CAMERA' && { capture: 'environment' }) })
  return addressOf(picture!).catch(() => `file:///Pictures/${picture!.name}`)
}

export async function chooseFiles(kind: string): Promise<string[]> {
  const files = await choose({ multiple: true, accept: kind === 'image' ? 'image/*' : '' })
  return Promise.all(files.map(addressOf))
}

/** Browsers show no stored file at its own address. */
export async function showFile(address: string): Promise<void> {
  open(URL.createObjectURL(await contentOf(await entryAt(address))))
}
