import { hasFileSystem } from '../../../bridges/phone/fileSystem.ts'
import { getPrivateInfo, readNativeDetails } from '../../../bridges/phone/privateInfo.ts'
import { debug, errorText } from '../../../kit/log.ts'
import { readFile as readContent } from '../../../kit/readFile.ts'
import { profileImagePath } from '../../../wire/documents/profileImage.ts'
import { serverName } from '../../core/serverName.ts'
import { session } from '../../core/session.ts'
import { ownName } from '../../core/storage/userServers.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { download } from './download.ts'
import { readFile } from './files.ts'

/** Each server has its own: codes of users and applications, and names of drawings, mean something else at another one. */
const folder = (): string => `orel/images/${(serverName(session.server.hostUrl) || location.host).replace(/[^\w.-]/g, '_')}`

/** Every row of a list has its picture, most of them the same one: while one download writes the file, another would spoil it. */
const fetched = new Map<string, { shown: Promise<string>; ended: Promise<unknown> }>()
/** Where the copy of a picture came from, and when. For an hour nobody asks for a newer one: menus and lists show the same few again and again. */
const came = new Map<string, { address: string; at: number }>()
const newFor = 3_600_000

/** A picture as the phone has it, while a newer one is fetched for the next time; else the server's. Empty when neither has one. */
async function picture(name: string, address: string, path = folder()): Promise<string> {
  if (session.hostedMode || !hasFileSystem()) return ''
  const file = `${path}/${name}`
  const running = fetched.get(file)
  if (running) return running.shown
  const kept = (): Promise<string> => readPicture(path, name).catch(() => '')
  const renew = (): Promise<unknown> =>
    download(address, path, name).then(
      () => came.set(file, { address, at: Date.now() }),
      (error) => debug(`No picture ${name}: ${errorText(error)}`),
    )
  const last = came.get(file)
  const isNew = last?.address === address && Date.now() - last.at < newFor
  const found = kept()
  const newer = isNew ? found.then((copy) => copy || renew()) : renew()
  const shown = found.then((copy) => copy || newer.then(kept))
  const ended = Promise.all([newer, shown]).then(() => fetched.delete(file))
  fetched.set(file, { shown, ended })
  return shown
}

/** The content of a picture as an address: most web views show no file of the phone under the file's own address. */
async function readPicture(path: string, name: string): Promise<string> {
  const file = await readFile(path, name)
  // A server may send a drawing under a picture's name, and a drawing is shown only under its own type.
  const type = (await file.slice(0, 1).text()) === '<' ? 'image/svg+xml' : file.type
  return file.size ? readContent(new Blob([file], { type }), 'DATA_URL') : ''
}

/** The server's picture of an application, by its code. */
export const applicationIcon = (code: string): Promise<string> =>
  picture(`${code.trim()}.png`, `${session.server.hostUrl}/vetra/images/apps/${encodeURIComponent(code.trim())}.png`)

/** Web views without files of the app fetch and keep a picture by themselves. */
const fileOrAddress = (name: string, address: string): Promise<string> =>
  session.hostedMode || !hasFileSystem() ? Promise.resolve(address) : picture(name, address)

/** The server's drawing for an entry of a menu. */
export function menuIcon(file: string): Promise<string> {
  const name = file.trim()
  return fileOrAddress(name, `${session.server.hostUrl}/vetra/images/menuImages/mob/${encodeURIComponent(name)}`)
}

/** A picture that lies anywhere at the server; the phone keeps it under this name. */
export const serverPicture = (name: string, path: string): Promise<string> => fileOrAddress(name, session.server.hostUrl + path)

/** The company's picture for the head of the menu; most have none. */
export const slideLogo = (): Promise<string> =>
  fileOrAddress('clientSlideLogo.png', `${session.server.hostUrl}/vetra/images/clientSlideLogo.png`)

const userFile = (userId: string): string => `${userId}.png`

/** Where browsers find pictures that have changed since this page was loaded: at the usual address they have the old ones. */
const changed = new Map<string, string>()

export function downloadUserImage(userId = session.user.userID): Promise<string> {
  const usual = `${session.server.hostUrl}${profileImagePath(userId)}`
  return fileOrAddress(userFile(userId), changed.get(usual) ?? usual)
}

/** The server has a new picture of a user, at this address: it takes the place of the phone's copy. Gives back where pages find it. */
export async function renewUserImage(userId: string, address: string): Promise<string> {
  changed.set(`${session.server.hostUrl}${profileImagePath(userId)}`, address)
  if (session.hostedMode || !hasFileSystem()) return address
  const [path, name] = [folder(), userFile(userId)]
  await fetched.get(`${path}/${name}`)?.ended
  await download(address, path, name)
  return readPicture(path, name)
}

/** The logo of the company that this phone works for, also before anybody has signed in. */
export async function clientLogo(): Promise<string> {
  if (session.hostedMode) return 'images/ClientLogoTablet.png'
  const server = session.server.hostUrl || ZynStorage.getLocalItem('hostUrl') || (await presetServer())
  const user = (ZynStorage.getLocalItem('userName') ?? '').trim()
  return server ? picture(`${user ? ownName(user, server) : 'ClientLogo'}.png`, `${server}/vetra/images/ClientLogo.png`, 'orel') : ''
}

async function presetServer(): Promise<string> {
  try {
    return readNativeDetails(await getPrivateInfo()).find(({ url }) => url)?.url ?? ''
  } catch {
    return ''
  }
}
