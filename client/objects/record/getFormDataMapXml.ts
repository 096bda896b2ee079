import type { MetadataRequest } from '../../../wire/details/formMetadata.ts'
import { session } from '../../core/session.ts'
import type { FormDataModel } from './FormDataModel.ts'

interface Editor {
  ways: { kind: MetadataRequest['editor'] }
  /** "T" transaction, "R" report, "P" process and others. */
  objectType: string
  model: FormDataModel
}

/** The rows of a form as the open editor sends them. */
export function getFormDataMapXml({ ways, objectType, model }: Editor, object: string, formNo: number): string {
  const isBrowser = session.page.callerInterface === 'BROWSER'
  if (isBrowser && objectType === 'R') return model.getWizardDetailXml(object, formNo)
  if (isBrowser && objectType !== 'T') return model.getEditorXMLFromMap(object, formNo)
  if (ways.kind === 'wizard') return model.getWizardDetailXml(object, formNo)
  return ways.kind === 'transaction' ? model.getEditorXMLFromMap(object, formNo) : ''
}
