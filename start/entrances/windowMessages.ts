import { onPage } from '../../kit/window.ts'
import { openTransactionClient, setWizardParamMapClient } from '../functions/clientFunctions.ts'

/** Where pages of the server live that are shown beside the client; nobody else is listened to. */
function comesFromServer(origin: string): boolean {
  const href = onPage<() => string>('_getHostURL')?.()
  return !!href && Object.assign(document.createElement('a'), { href }).origin === origin
}

/** Pages of the server open transactions ("values~~id~~name~~type~~title") and have files saved on the phone. */
export function hearWindowMessages(): void {
  addEventListener('message', ({ origin, data }: MessageEvent<unknown>) => {
    if (!comesFromServer(origin)) return
    if (typeof data === 'string') openFrom(data)
    else if (typeof data === 'object' && data !== null && 'FILE_URL' in data && data.FILE_URL) void download(data)
  })
}

function openFrom(message: string): void {
  const [wizard = '', id = '', name = '', type = '', title = ''] = message.split('~~')
  if (!name) return // pages send one another texts of other kinds too
  setWizardParamMapClient(wizard)
  openTransactionClient(id, name, type, title)
}

const download = async (message: object): Promise<void> => (await import('../functions/downloadFile.ts')).downloadFile(message)
