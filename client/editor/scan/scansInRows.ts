import { isChosen } from '../../../wire/records/detailXml.ts'
import { type FieldId, readFieldKey } from '../../objects/record/fieldKey.ts'
import type { RecordRow } from '../../objects/record/RowStore.ts'
import type { Editor } from '../Editor.ts'
import { findCommand, takesNumbers } from '../order/commands.ts'
import { enterValue } from '../order/enterValue.ts'
import { pressButton } from '../order/runOrder.ts'
import { chooseRow } from '../rows/choice/chooseRow.ts'
import type { ScanInput } from './ScanInput.ts'

/** Milliseconds: no finger types two signs so soon after one another. */
const pause = 50
const mayBeQuantity = /^\d{1,5}$/

/** What came into a box at one go, and what stood there before. */
interface Burst {
  text: string
  before: string
  at: number
}

interface Entry {
  id: FieldId
  typed: string
  before: string
  wasChosen: boolean
}

/**
 * Who scans doesn't look where the focus is: the next code may land in the quantity of the item before, which would then be booked as
 * billions. It is handed to the scan input, and what stood in the box comes back.
 */
export function scansInRows(editor: Editor, formNo: number, list: HTMLElement, scan: ScanInput): void {
  let found = { value: '', isChosen: false }
  let burst: Burst = { text: '', before: '', at: 0 }
  /** When the last key went down: what it writes comes later on a phone that is busy. */
  let pressedAt: number | undefined

  const boxIn = ({ target }: Event): HTMLInputElement | undefined =>
    target instanceof HTMLInputElement && target.matches('[data-row] [fieldid]') ? target : undefined
  const rowOf = (box: Element) => editor.rows.get(formNo, box.closest<HTMLElement>('[data-row]')!.dataset.row!)

  const come = (event: Event): void => {
    const box = boxIn(event)
    if (!box) return
    const row = rowOf(box)
    found = { value: box.value, isChosen: row !== undefined && isChosen(row) }
    burst = { text: '', before: box.value, at: 0 }
  }
  const hear = (event: InputEvent): void => {
    const box = boxIn(event)
    if (!box) return
    const at = pressedAt ?? event.timeStamp
    pressedAt = undefined
    const isNext = at - burst.at < pause
    // Words that a phone's keyboard completes, and what is pasted, come at one go, too.
    const data = event.inputType === 'insertText' ? (event.data ?? '') : ''
    burst = { text: (isNext ? burst.text : '') + data, before: isNext ? burst.before : box.value, at }
  }
  /** `wasChosen`: before the first sign came, which chooses the row. */
  const giveBack = (row: RecordRow | undefined, before: string, wasChosen: boolean): void => {
    if (row && !before && !wasChosen) chooseRow(editor, formNo, row.domID, false)
  }
  const takeOut = (box: HTMLInputElement, before: string): void => {
    box.value = before
    box.dispatchEvent(new Event('input', { bubbles: true }))
    giveBack(rowOf(box), before, found.isChosen)
    scan.focus()
  }
  const press = (event: KeyboardEvent): void => {
    pressedAt = event.timeStamp
    if (event.key === 'Enter') end(event)
  }
  const end = (event: KeyboardEvent): void => {
    const box = boxIn(event)
    if (!box) return
    const isScanned = burst.text.length > 1
    const [code, before] = isScanned ? [burst.text.trim(), burst.before] : [box.value.trim(), found.value]
    const isShort = mayBeQuantity.test(code)
    if (!isScanned && (isShort || !takesNumbers(box))) return
    const command = findCommand(editor, code)
    if (command) {
      event.preventDefault()
      event.stopImmediatePropagation()
      takeOut(box, before)
      pressButton(editor, command.press)
      return
    }
    const isAnswer = scan.isAnswer(code)
    // A number that long, and typed so fast, is a code, whether the server knows it or not.
    const isCode = isScanned && !isShort && takesNumbers(box)
    if (isAnswer || (isAnswer === undefined && isCode)) {
      event.preventDefault()
      event.stopImmediatePropagation()
      takeOut(box, before)
      scan.confirm(code)
    } else if (isAnswer === undefined) void askServer(code, { id: box.id as FieldId, typed: box.value, before, wasChosen: found.isChosen })
  }
  /** Until the server has said that it is a code, the text stands as a quantity: its user may go on to the end of the record. */
  const askServer = async (code: string, { id, typed, before, wasChosen }: Entry): Promise<void> => {
    if (!(await scan.isKnown(code)) || editor.model.get(id).value !== typed) return
    enterValue(editor, id, before)
    giveBack(editor.rows.get(formNo, readFieldKey(id).domID), before, wasChosen)
    scan.confirm(code)
  }
  // The fields, and the keys of a table, would take the signs first.
  list.addEventListener('focusin', come, { capture: true })
  list.addEventListener('beforeinput', hear, { capture: true })
  list.addEventListener('keydown', press, { capture: true })
}
