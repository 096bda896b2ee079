import { readObject } from '../../../kit/texts/readObject.ts'
import { onPage } from '../../../kit/window.ts'
import { unlessEnded } from '../../../kit/within.ts'
import type { FlowBrand, PresentationFlow } from '../../../wire/fieldForce/presentations.ts'

/** The window function that gives players the index of all brands. */
export const INDEX: PresentationFlow['INDEX'] = { FUNCTION_NAME: 'callPresDataModel' }

type Download = (documents: Record<'DOC_ID' | 'FILE_NAME' | 'DOC_TYPE', string>[], done: () => void) => void
type Play = (flows: readonly string[], playerId: number, usage: string) => void

/** Players open the copies of the documents themselves. Who is signed in goes along, with his password: nothing of it is logged. */
function getPreviewJson(brands: readonly FlowBrand[]): PresentationFlow {
  const copyPath = onPage<(id: string, name: string) => string>('copyPath')
  const BRANDS = brands.map((brand) => ({
    ...brand,
    DOCS: brand.DOCS.map((one) => ({ ...one, FILE_PATH: copyPath?.(one.DOC_ID, one.DOC_NAME) ?? one.FILE_PATH, PAGE_SELECTED: true })),
  }))
  const getLoginDetails = onPage<() => string>('getLoginDetails')
  return { PRES_FLOW: { BRANDS }, INDEX, ...(getLoginDetails && { LOGIN_DETAILS: readObject(getLoginDetails()) ?? {} }) }
}

/**
 * Fetches all documents, and has the phone's player show them. One that can't be fetched doesn't hold up the others. Who doesn't wait for them
 * sees no player, but the documents go on coming.
 */
export async function previewPres(brands: readonly FlowBrand[], until: AbortSignal): Promise<void> {
  const selDocs = brands.flatMap(({ DOCS }) =>
    DOCS.map(({ DOC_ID, DOC_NAME, DOC_TYPE_ATTACH }) => ({ DOC_ID, FILE_NAME: DOC_NAME, DOC_TYPE: DOC_TYPE_ATTACH.trim() })),
  )
  const download = onPage<Download>('downloadInBatch')
  if (download) await unlessEnded(until, new Promise<void>((done) => download(selDocs, done)))
  if (until.aborted) return
  const playerId = Math.floor(Math.random() * 100_001)
  onPage<Play>('plugins.PresentationPlayer.play')?.([JSON.stringify(getPreviewJson(brands))], playerId, '_setContentUsage')
}
