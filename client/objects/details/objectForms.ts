import type { FormMetadata, MetadataRequest } from '../../../wire/details/formMetadata.ts'
import { objectForms } from '../../../wire/details/objectForms.ts'
import type { PopHelpRequest } from '../../../wire/lookups/popHelp.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import type { MenuEntry } from '../../core/screens.ts'
import { populatePopHelpFieldsList } from '../lookup/popHelp.ts'
import { text } from '../texts.ts'
import { FormLayouts } from './FormLayouts.ts'
import { downloadFormMetadata, downloadTaxTranMetadata } from './formMetadata.ts'
import { formsKey } from './layoutKey.ts'
import { ObjDetails } from './ObjDetails.ts'
import { getObjectSummaryXSL } from './summarySheet.ts'

export interface ObjectOpening {
  object: Pick<MenuEntry, 'name' | 'type'>
  editor: MetadataRequest['editor']
  record?: PopHelpRequest['record']
  /** The page that wants it: once it is left, nobody is asked anything any more. */
  until: AbortSignal
}

/**
 * Everything that an editor must have before its first call: lookups, forms with their buttons, layouts.
 * What an earlier opening kept on the device isn't asked for again. Nothing: the user knows why, and the editor has no reason to stay.
 */
export async function createNewWizardObjDetails(opening: ObjectOpening): Promise<FormLayouts | undefined> {
  const { object, record, until } = opening
  const details = ObjDetails.getObjDetails(object.name)
  const way = { gates: true, mayGoOn: true, signal: until }
  const lookups = await populatePopHelpFieldsList(details, { objectType: object.type, record }, way)
  if (lookups.kind !== 'reply') return tellWhy(lookups)

  const forms = await ask(objectForms, { object: object.name }, { ...way, keep: formsKey(object.name) })
  if (forms.kind !== 'reply') return tellWhy(forms)
  details.take(forms.reply)
  void getObjectSummaryXSL(object.name)
  return downloadFormsMetadata(details, opening)
}

async function tellWhy(answer: Answer<unknown>): Promise<undefined> {
  if ('message' in answer) await ZynAlert.showAlert(`${text.notOpened}\n${answer.message}`)
}

/** One form after another, as the server wants it. */
async function downloadFormsMetadata(details: ObjDetails, opening: ObjectOpening): Promise<FormLayouts | undefined> {
  const { editor, until } = opening
  const layouts = new FormLayouts(details)
  const count = details.forms.length
  for (const [index, { no }] of details.forms.entries()) {
    const busy = `${text.form} ${index + 1} ${text.of} ${count}`
    const metadata = await insist(() => downloadFormMetadata(details, no, editor, { busy, mayGoOn: true, signal: until }))
    if (!metadata) return undefined
    layouts.setFormColumnInfo(no, metadata)
  }
  void addTaxLayout(layouts, opening)
  return layouts
}

/** The editor doesn't wait for it, and where no row can be taxed nobody is bothered with its absence. */
async function addTaxLayout(layouts: FormLayouts, { editor, until }: ObjectOpening): Promise<void> {
  const isNeeded = Boolean(layouts.details.object.taxForms)
  const metadata = await insist(() => downloadTaxTranMetadata(editor, { busy: false, signal: until }), isNeeded)
  if (metadata) layouts.setFormColumnInfo('-1', metadata)
}

/** Asks again until it comes or the user gives up. */
async function insist(download: () => Promise<Answer<FormMetadata>>, isNeeded = true): Promise<FormMetadata | undefined> {
  for (;;) {
    const answer = await download()
    if (answer.kind === 'reply') return answer.reply
    if (!isNeeded || !('message' in answer)) return undefined
    if (!(await ZynAlert.confirm(`${text.metadataFailed}\n${answer.message}`))) return undefined
  }
}
