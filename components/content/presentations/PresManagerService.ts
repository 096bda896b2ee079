import { ofUser } from '../../../kit/ofUser.ts'
import { type PresentationRecord, presentationBrands, savePresentation, userPresentations } from '../../../wire/fieldForce/presentations.ts'
import { askServer, changeAtServer, type HostChange } from '../../host/askServer.ts'

/** When new ones were begun that were sent without an answer: the server may have them. */
const unsure = ofUser(() => new Set<string>())

/** Servers write times in ways of their own, some without the parts of a second. */
const toTheSecond = (time: string): string => time.replace(/\D/g, '').slice(0, 14)

/** The user's presentations on the server. */
export const PresManagerService = {
  getPresentations: (until: AbortSignal) => askServer(userPresentations, {}, until),
  getPresBrands: (record: PresentationRecord, until: AbortSignal) => askServer(presentationBrands, record, until),

  /** The presentation as the server has it now, a new one with its id; where it doesn't say so, that is looked up before it is saved again. */
  async savePresentation(record: PresentationRecord, until: AbortSignal): Promise<HostChange<PresentationRecord>> {
    let { presId } = record
    if (!presId && unsure().has(record.addDate)) {
      const all = await askServer(userPresentations, {}, until)
      if (all.kind === 'failed') return { ...all, kind: 'unknown' }
      presId = all.reply.find(({ addDate }) => toTheSecond(addDate) === toTheSecond(record.addDate))?.presId ?? ''
    }
    unsure().add(record.addDate)
    const answer = await changeAtServer(savePresentation, { ...record, presId }, 'harmless', until)
    return answer.kind === 'reply' ? { kind: 'reply', reply: { ...record, presId, ...answer.reply } } : answer
  },
}
