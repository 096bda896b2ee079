/*
 * Builds the menu of one document from its state and the rights of the user, and carries out what
 * is chosen. Linking and deactivating go through the sandbox, which the screens of a library
 * share; sharing, downloading and the usage log are handed to the page by callPage; the details
 * open over the library.
 */
import { html, type TemplateResult } from 'lit'
import ban from 'lucide-static/icons/ban.svg?raw'
import download from 'lucide-static/icons/download.svg?raw'
import eye from 'lucide-static/icons/eye.svg?raw'
import info from 'lucide-static/icons/info.svg?raw'
import link from 'lucide-static/icons/link.svg?raw'
import share from 'lucide-static/icons/share-2.svg?raw'
import type { ContentRecord } from '../../../wire/fieldForce/contents.ts'
import { askUser } from '../../host/messages.ts'
import type { Option } from '../../host/openOptions.ts'
import { openOver } from '../../host/openOver.ts'
import type { ContentSandbox } from './ContentSandbox.ts'
import { callPage } from './callPage.ts'
import { nameOf, seriesNames } from './groupContents.ts'

/** What can be done with a document. One that was deactivated can only be looked at. */
export function cardOptions(content: ContentRecord, sandbox: ContentSandbox): Option[] {
  const { docId, docName, fileType, docType, active } = content
  // The name of the file comes first here, and the description only where that is empty; nameOf
  // has it the other way round.
  const name = docName || nameOf(content)
  const isActive = active === 'Y'
  const contents = [{ ID: docId, NAME: name, docTypeAttach: docType }]
  // Rights are read when the menu is built, not at the tap. With the right "E" alone an active
  // document gets five options, all but Deactivate; one that isn't active gets three, whatever the
  // rights.
  return [
    ...(isActive && sandbox.may('E') ? [{ text: 'Associate', drawing: link, run: () => sandbox.associate(content) }] : []),
    ...(isActive ? [{ text: 'Share', drawing: share, run: () => callPage('openSharePlugin', nameOf(content), contents) }] : []),
    { text: 'Download', drawing: download, run: () => callPage('downloadFile', docId, name, fileType) },
    { text: 'View File Details', drawing: info, run: () => showDetails(content, sandbox.until) },
    { text: 'View Content Usage', drawing: eye, run: () => callPage('displayUsageDetailsLog', docId) },
    ...(isActive && sandbox.may('D') ? [{ text: 'Deactivate', drawing: ban, isBad: true, run: () => deactivate(content, sandbox) }] : []),
  ]
}

/**
 * Nothing is sent unless the user agrees. A failure needs no handling here, as the sandbox tells
 * it itself.
 */
async function deactivate(content: ContentRecord, sandbox: ContentSandbox): Promise<void> {
  const question = `“${nameOf(content)}” will serve nobody any more, you and your colleagues.`
  if (await askUser('Deactivate', question, { yes: 'Deactivate', no: 'Keep' })) await sandbox.deactivate(content)
}

function showDetails(content: ContentRecord, until: AbortSignal): void {
  const { docName, docType, fileType, descr, docPages, REFERENCES } = content
  // What isn't known becomes an empty text, also a page count of 0, so that the filter below
  // leaves out its row.
  const facts: [string, string][] = [
    ['File', docName],
    ['File type', fileType.toUpperCase()],
    ['Document type', docType.replace('_', ' ')],
    ['Pages', docPages ? String(docPages) : ''],
    ['Description', descr],
    ['Belongs to', seriesNames(REFERENCES).join(', ')],
  ]
  const row = ([label, value]: [string, string]): TemplateResult =>
    html`<div class="row short"><span><small>${label}</small>${value}</span></div>`
  openOver('edge', { title: nameOf(content), content: html`<div class="list">${facts.filter(([, value]) => value).map(row)}</div>`, until })
}
