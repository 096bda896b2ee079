import { errorText } from '../../../kit/log.ts'
import { checkNull } from '../../../kit/texts/checkNull.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'

/**
 * Writes a row of the phone's SQL store into the row of a form: each field gets the value of its name, and the "attribute"
 * element the attributes of the list that the row names for it.
 */
export function applyWebSqlDataToFileData(
  fields: ReadonlyMap<string, string>,
  attributeLists: ReadonlyMap<string, Readonly<Record<string, string>>>,
  detail: Element,
): void {
  try {
    for (const child of detail.children) {
      if (child.nodeName.toLowerCase() !== 'attribute' || !child.attributes.length) {
        child.textContent = checkNull(fields.get(child.nodeName))
        continue
      }
      const attributes = attributeLists.get(fields.get('attribute') ?? '') ?? {}
      for (const [name, value] of Object.entries(attributes)) child.setAttribute(name, value)
    }
  } catch (error) {
    void ZynAlert.showAlert(`Exception while updating appling Web SQL Data To FileData [${errorText(error)}]`)
  }
}
