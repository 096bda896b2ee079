import { getVersionNumber } from '../../bridges/phone/appVersion.ts'
import { debug, errorText } from '../../kit/log.ts'
import { checkNull } from '../../kit/texts/checkNull.ts'
import { ZynStorage } from '../core/storage/ZynStorage.ts'
import { deleteDirectory } from './files/files.ts'

/** One form for "v3.2.1", "3.2.1" and the stored "3-2-1". */
const versionForm = (text: string | null): string => {
  const version = checkNull(text).trim()
  return checkNull(version.slice(version.indexOf('v') + 1)).replaceAll('.', '-')
}

/** After an update of the app nothing that an older one has kept in its folder is used again. */
export async function checkVersion(): Promise<void> {
  const version = versionForm(await getVersionNumber())
  if (!version) return
  await removeDirectoryifNeeded(version, versionForm(ZynStorage.getLocalItem('apkVersion')))
  await ZynStorage.setItem('apkVersion', version)
}

/** False while the files of an older version are still being cleared away. True on a phone that doesn't tell its version. */
export async function isCurrentVersion(): Promise<boolean> {
  const version = versionForm(await getVersionNumber().catch(() => ''))
  return !version || version.toLowerCase() === versionForm(ZynStorage.getLocalItem('apkVersion')).toLowerCase()
}

export async function removeDirectoryifNeeded(current: string, previous: string): Promise<void> {
  if (!current.includes('-') || !previous.includes('-') || current.toLowerCase() === previous.toLowerCase()) return
  try {
    // The folder that stays holds attachments that users have added without a network, and that the server doesn't have yet.
    await deleteDirectory('orel', 'cache/offline_data')
    debug('DeleteDirectory onSuccess result [Directory deleted successfully.]')
  } catch (error) {
    debug(`DeleteDirectory onFailure reason [${errorText(error)}]`)
  }
}
