/*
 * Saves the files of the loaded calendar as spreadsheets and tells how that went. Names are
 * settled for all files first, since each address carries the name too. The files are then fetched
 * in turn, and only those that arrived come back. On a phone a single one is opened and several
 * are listed in a message.
 */
import { hasPhone } from '../../../../bridges/phone/bridge.ts'
import { errorText } from '../../../../kit/log.ts'
import { busy } from '../../../../kit/popups/busy.ts'
import { SignedOut } from '../../../../kit/requests/fetchFile.ts'
import { writeDate } from '../../../../kit/texts/dates.ts'
import { datedName, plainName } from '../../../../kit/texts/fileNames.ts'
import { fillIn } from '../../../../kit/texts/fillIn.ts'
import { language } from '../../../../kit/texts/language.ts'
import { spreadsheetPath } from '../../../../wire/calendar/calendarFiles.ts'
import { ZynAlert } from '../../../core/frame/popups/ZynAlert.ts'
import { serverPage } from '../../../core/requests/address.ts'
import { session } from '../../../core/session.ts'
import { text as frame } from '../../../core/texts.ts'
import { downloadDocument, saveDocument } from '../../../device/files/downloadDocument.ts'
import { openSheet } from '../../openSheet.ts'
import { text } from '../../texts.ts'
import { getMonthName } from '../grid/dateWords.ts'
import { isSameDay, toDay } from '../grid/days.ts'
import type { OpenCalendar } from '../OpenCalendar.ts'

interface Spreadsheet {
  name: string
  address: string
}

/** Takes the calendar along as spreadsheets: on a phone into the client's folder, in a browser as downloads. */
export async function downloadExportFiles({ state }: OpenCalendar): Promise<void> {
  const { calendar, loaded } = state
  if (!loaded?.files.length) return ZynAlert.showAlert(text.nothingToExport)
  const { files, from, to } = loaded
  // In a week there may still be the files of its month.
  const isWeek = isSameDay(toDay(from, 6), to)
  // The name of a week needs a single file and a range whose last day is the sixth after its
  // first, such as the 3rd to the 9th.
  const names = files.length === 1 && isWeek && !hasPhone() ? [weekName(from, to)] : namesOf(files)
  const sheets = files.map(({ path }, index): Spreadsheet => {
    const name = hasPhone() ? datedName(names[index]!, 'xls') : `${names[index]}.xls`
    return { name, address: serverPage(spreadsheetPath(calendar, path, name)) ?? '' }
  })
  const folder = `orel/download/excel/${session.user.userID.trim()}`
  const saved = await fetchAll(sheets, ({ address, name }, signal) =>
    hasPhone() ? downloadDocument(address, folder, name, { signal }) : saveDocument(address, name, { signal }),
  )
  const [only, ...more] = saved
  // Nothing saved needs no further word here: `fetchAll` has reported each failure, except when
  // the user was signed out.
  if (!only || !hasPhone()) return
  // Counts what was saved, not what was asked for: if two of three fail, the third is opened.
  if (!more.length) return openSheet(only.place, only.name)
  await ZynAlert.showAlert(fillIn(text.exported, saved.map(({ name }) => name).join(', ')))
}

/** Two files of one name would be one on the phone. */
function namesOf(files: readonly { name: string }[]): string[] {
  const counts = new Map<string, number>()
  return files.map(({ name }) => {
    // Names of which nothing is left share the fallback, so they are numbered like other
    // duplicates: `Calendar`, then `Calendar (2)`.
    const plain = plainName(name).trim() || 'Calendar'
    const count = (counts.get(plain) ?? 0) + 1
    counts.set(plain, count)
    return count > 1 ? `${plain} (${count})` : plain
  })
}

function weekName(monday: Date, sunday: Date): string {
  if (language !== 'ru') return `Calendar_${writeDate(monday, 'dd')}_To_${writeDate(sunday, 'dd MMM')}`
  // `getMonth()` counts from 0, so January is passed on as 1.
  const dayOf = (date: Date): string => `${writeDate(date, 'dd')}-${getMonthName(date.getMonth() + 1)}`
  return `Calendar_${dayOf(monday)}_To_${dayOf(sunday)}-${monday.getFullYear()}`
}

/** Those that have come, one after another. Of each of the others its user reads why it hasn't. */
async function fetchAll(sheets: readonly Spreadsheet[], save: (sheet: Spreadsheet, signal: AbortSignal) => Promise<string>) {
  const saved: { name: string; place: string }[] = []
  // One controller serves the whole run, so stopping during one file also ends those after it.
  const stop = new AbortController()
  const { signal } = stop
  for (const sheet of sheets) {
    try {
      saved.push({ name: sheet.name, place: await busy(frame.loading, () => save(sheet, signal), stop) })
    } catch (error) {
      // Gives up the whole run, and even files already saved are left out of the answer, so the
      // caller ends without a message.
      if (error instanceof SignedOut) return []
      await ZynAlert.showAlert(fillIn(text.exportFailed, sheet.name) + errorText(error))
      // An ordinary failure costs only its own file; after a stop the loop ends, and what was
      // saved before is still returned.
      if (signal.aborted) break
    }
  }
  return saved
}
