import { isOnline } from '../../../bridges/phone/network.ts'
import { ofUser } from '../../../kit/ofUser.ts'
import type { FormMetadata } from '../../../wire/details/formMetadata.ts'
import { objectForms } from '../../../wire/details/objectForms.ts'
import type { PopHelpRequest } from '../../../wire/lookups/popHelp.ts'
import { taxForm } from '../../../wire/records/taxes.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import { type Answer, ask, type Manner } from '../../core/requests/ask.ts'
import { repeat } from '../../core/requests/repeat.ts'
import type { MenuEntry } from '../../core/screens.ts'
import { populatePopHelpFieldsList } from '../lookup/popHelp.ts'
import { text } from '../texts.ts'
import { describeReport } from './describeReport.ts'
import { FormLayouts } from './FormLayouts.ts'
import { downloadFormMetadata, downloadTaxTranMetadata, type FormReader } from './formMetadata.ts'
import { formsKey } from './layoutKey.ts'
import { ObjDetails } from './ObjDetails.ts'
import { isOfflineObject } from './offlineObjects.ts'
import { getObjectSummaryXSL } from './summarySheet.ts'
import { tellNotOpened } from './tellNotOpened.ts'

export interface ObjectOpening {
  object: Pick<MenuEntry, 'name' | 'type'>
  editor: FormReader
  record?: PopHelpRequest['record']
  /** The page that wants it: once it is left, nobody is asked anything any more. */
  until: AbortSignal
}

/**
 * Everything that an editor must have before its first call: lookups, and forms with their buttons. Their layouts follow.
 * What an earlier opening kept on the device isn't asked for again. Nothing: the user knows why, and the editor has no reason to stay.
 */
export async function createNewWizardObjDetails(opening: ObjectOpening): Promise<FormLayouts | undefined> {
  const details = ObjDetails.getObjDetails(opening.object.name)
  const way = { gates: true, signal: opening.until }
  const answer = await (opening.editor === 'report' ? describeReport : describeForms)(details, opening, way)
  return answer.kind === 'reply' ? new FormLayouts(details) : tellNotOpened(answer)
}

async function describeForms(details: ObjDetails, { object, record }: ObjectOpening, way: Manner): Promise<Answer<unknown>> {
  const lookups = await populatePopHelpFieldsList(details, { objectType: object.type, record }, way)
  if (lookups.kind !== 'reply') return lookups
  const forms = await ask(objectForms, { object: object.name }, { ...way, keep: formsKey(object.name) })
  if (forms.kind !== 'reply') return forms
  details.takeForms(forms.reply)
  void getObjectSummaryXSL(object.name)
  return forms
}

/** The same forms come to the device before anybody opens a record; without a network nothing is asked. */
export function sendForForms(object: string, signal: AbortSignal): void {
  if (isOnline()) void ask(objectForms, { object }, { busy: false, unattended: true, signal, keep: formsKey(object) })
}

/** The layout of a form that somebody waits for. False: he knows why there is none. */
export const needLayout = (layouts: FormLayouts, form: string, { editor, until }: ObjectOpening): Promise<boolean> =>
  layouts.need(form, () => {
    if (form === String(taxForm) && editor !== 'report') return insist(() => downloadTaxTranMetadata(editor, { signal: until }))
    const { details } = layouts
    const place = details.forms.findIndex(({ no }) => no === form) + 1
    const busy = `${text.form} ${place} ${text.of} ${details.forms.length}`
    return insist(() => downloadFormMetadata(details, form, editor, { busy, signal: until }))
  })

/** Whether a form can be drawn now. Nobody is told where it can't. */
export const hasLayout = (layouts: FormLayouts, form: string, { editor, until }: ObjectOpening): Promise<boolean> =>
  layouts.need(form, () => insist(() => downloadFormMetadata(layouts.details, form, editor, { busy: false, signal: until }), false))

/** The layouts of all forms come to the device, for the next steps and for the time without a network; that of the tax rows comes last. */
export async function followLayouts(layouts: FormLayouts, shown: string, opening: ObjectOpening): Promise<void> {
  // A report has only the form that is shown.
  if (opening.editor === 'report') return
  await keepLayouts(layouts.details, shown, opening)
  await addTaxLayout(layouts, opening)
}

/** The objects whose layouts are on their way. */
const followed = ofUser(() => new Set<string>())

/** One form after another, as the server wants it; first those to which the user goes on. */
async function keepLayouts(details: ObjDetails, shown: string, { editor, until }: ObjectOpening): Promise<void> {
  const { name, forms } = details
  const next = forms.findIndex(({ no }) => no === shown) + 1
  const objects = followed()
  if (objects.has(name)) return
  objects.add(name)
  // Records that can be entered without a network need all layouts, however soon their user leaves the first one.
  const signal = isOfflineObject(name) ? undefined : until
  for (const { no } of [...forms.slice(next), ...forms.slice(0, next)]) {
    if (signal?.aborted || objects !== followed()) break
    await downloadFormMetadata(details, no, editor, { busy: false, unattended: true, signal })
  }
  objects.delete(name)
}

/** The editor doesn't wait for it, and where no row can be taxed nobody is bothered with its absence. */
async function addTaxLayout(layouts: FormLayouts, { editor, until }: ObjectOpening): Promise<void> {
  if (editor === 'report') return
  const isNeeded = Boolean(layouts.details.object.taxForms)
  await layouts.need(String(taxForm), () => insist(() => downloadTaxTranMetadata(editor, { busy: false, signal: until }), isNeeded))
}

/** A form that isn't needed now is asked for once, without a word. */
const insist = (download: () => Promise<Answer<FormMetadata>>, isNeeded = true): Promise<FormMetadata | undefined> =>
  repeat(download, async ({ message }) => isNeeded && ZynAlert.confirm(`${text.metadataFailed}\n${message}`))
