import listFilter from 'lucide-static/icons/list-filter.svg?raw'
import { icon } from '../../../../kit/icon.ts'
import { isChosen } from '../../../../wire/records/detailXml.ts'
import { PopupOptions } from '../../../core/frame/popups/PopupOptions.ts'
import type { RecordRow } from '../../../objects/record/RowStore.ts'
import { text } from '../../texts.ts'
import type { FeedsManager } from '../FeedsManager.ts'

const tests = { All: undefined, Selected: isChosen, Unselected: (row: RecordRow) => !isChosen(row) }
type Label = keyof typeof tests

/** The filter of a form from which rows are chosen: it shows all rows, the chosen ones or the others. Those that are ticked then stay where they are. */
export function createFilterOptionsWidget(formNo: number, rows: FeedsManager, until: AbortSignal): HTMLElement {
  const button = Object.assign(document.createElement('button'), {
    id: `ParentUtil_createFilterOptionsWidget_${formNo}_Filter`,
    className: 'button filterIcon',
  })
  let current: Label = 'All'
  const choose = (label: Label): void => {
    current = label
    rows.narrow('chosen', tests[label])
    button.ariaLabel = `${text.filter}: ${text[label]}`
    button.classList.toggle('inForce', label !== 'All')
  }
  choose(current)
  button.append(icon(listFilter))
  button.onclick = () => {
    const options = (Object.keys(tests) as Label[]).map((label) => ({
      text: text[label],
      style: label === current ? 'current' : '',
      run: () => choose(label),
    }))
    new PopupOptions(text.filter, options).show(until, button)
  }
  return button
}
