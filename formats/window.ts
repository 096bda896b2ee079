import { enterField } from '../client/fields/enterField.ts'
import { debug, logged } from '../kit/log.ts'
import { offer, onPage } from '../kit/window.ts'
import { healthCalls, healthFunctions } from './health/setValue.ts'
import { mapFunctions } from './maps/pageMaps.ts'
import { setLatlong } from './maps/pickedPlace.ts'
import { addAnchorTag } from './pageForms/addAnchorTag.ts'
import { getDateTimeField, showCalendar } from './pageForms/getDateTimeField.ts'
import { Openmailformat, OpenWebUrl } from './pageForms/openAddress.ts'
import { toggleFunctions } from './switches/initializeToggle.ts'
import { tagCalls, tagFunctions } from './tags/insignia.ts'
import { multiInputCalls, multiInputFunctions } from './tags/multiInput.ts'
import { renderMap } from './visits/renderMap.ts'
import { Tooltip } from './warehouse/Tooltip.ts'
import { WHMap } from './warehouse/WHMap.ts'

type GetValue = (markup: string, value: string, elementId: string, format: string | null) => string

/** The markup of each drawing as its last change has left it: what is typed into a box doesn't stand in the page's own markup. */
const kept = new WeakMap<Element, string>()
let changing: Element | undefined

/** Ids such as "Morning.value" stand in each schedule of the page: the one that tells of a change is meant. */
function findChanged(id: string): Element | null {
  const { target } = window.event ?? {}
  const touched = target instanceof Element ? target.closest('[id]') : null
  return touched?.id === id ? touched : document.getElementById(id)
}

/** Something in the markup of a format has changed; its field is that of the container around it. */
const myfunction = (input: string, elementId: string): void =>
  logged('ZynParentEditor', 'myfunction', () => {
    const element = findChanged(elementId)
    const container = element?.closest('[divTitle]')
    const drawing = container?.firstElementChild
    if (!element || !container || !drawing) return
    const format = element.getAttribute('format')
    debug(`Format in myfunction of ZynParentEditor::${format}`)
    changing = drawing
    try {
      const value = onPage<GetValue>('getValue')?.(kept.get(drawing) ?? container.innerHTML, input, elementId, format)
      if (value !== undefined) enterField(container.getAttribute('divTitle') ?? '', value)
    } finally {
      changing = undefined
      // A field of the client's own draws its value itself.
      if (container.hasAttribute('fieldid')) kept.delete(drawing)
    }
  })

offer(
  {
    ...healthFunctions,
    ...mapFunctions,
    ...tagFunctions,
    ...multiInputFunctions,
    setLatlong,
    addAnchorTag,
    renderMap,
    setFldData: enterField,
    // A report has one form and one row, so its fields are called by their names alone.
    setFldDataForReport: (title: string, value: string) => enterField(`Detail1.1.${title}`, value),
    setToggleValue: (value: string, name: string) => enterField(name, value),
    // Pages that place the markup themselves have a function of their own here.
    setHtmlData: (markup: string) => debug(markup),
    setHtml: (markup: string) => void (changing && kept.set(changing, markup)),
  },
  { scriptsOnly: true },
)

/** Scripts of the server bring classes of their own under the same name. */
const page = window as { vetra?: { format?: object } }
page.vetra ??= {}
page.vetra.format = { ...page.vetra.format, WHMap, Tooltip }

// Markup of the formats calls them.
offer({
  ...toggleFunctions,
  ...healthCalls(findChanged),
  ...tagCalls,
  ...multiInputCalls,
  getDateTimeField,
  showCalendar,
  OpenWebUrl,
  Openmailformat,
  myfunction,
})
