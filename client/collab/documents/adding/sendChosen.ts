import { patience } from '../../../../kit/popups/busy.ts'
import type { AddForm } from './AddForm.ts'
import type { ChosenFile } from './ChosenFile.ts'
import { type Failure, uploadDocuments } from './uploadDocuments.ts'

export interface Sending {
  files: readonly ChosenFile[]
  arrived: ReadonlySet<ChosenFile>
  now?: ChosenFile
  percent: number
  /** Where nothing has moved for long, their user needn't wait any longer. */
  goOn?(): void
}

/** Sends what is chosen in a form, until that is `left`; `tell` hears how the files fare. */
export async function sendChosen(
  { plugin, selection, type }: AddForm,
  left: AbortSignal,
  tell: (sending: Sending) => void,
): Promise<Failure[]> {
  const { files, replaced } = selection
  const arrived = new Set<ChosenFile>()
  const stop = new AbortController()
  let sending: Sending = { files, arrived, percent: 0 }
  let timer: ReturnType<typeof setTimeout> | undefined
  const follow = (news: Partial<Sending> = {}): void => {
    clearTimeout(timer)
    timer = setTimeout(() => tell({ ...sending, goOn: () => stop.abort() }), patience)
    sending = { ...sending, ...news }
    tell(sending)
  }
  follow()
  const failures = await uploadDocuments(plugin, files, {
    documentType: type?.docType ?? '',
    replaced,
    moved: (now, percent) => follow({ now, percent }),
    arrived(file) {
      arrived.add(file)
      if (type) selection.noteArrival(type)
      follow()
    },
    until: stop.signal,
    left,
  })
  clearTimeout(timer)
  return failures
}
