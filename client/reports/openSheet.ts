import { fillIn } from '../../kit/texts/fillIn.ts'
import { ZynAlert } from '../core/frame/popups/ZynAlert.ts'
import { openFileByType } from '../device/files/openFileByType.ts'
import { text } from './texts.ts'

/** Opens a sheet that the phone has just got. Not every phone has an app for it: the file is there all the same. */
export async function openSheet(place: string, name: string): Promise<void> {
  try {
    await openFileByType(place, 'MS_EXCEL', name)
  } catch {
    await ZynAlert.showAlert(fillIn(text.exported, name))
  }
}
