import { whenNear } from '../../../kit/rows/whenNear.ts'
import type { Descriptor } from '../Descriptor.ts'
import { drawField } from '../drawField.ts'
import { offerFields } from '../enterField.ts'
import type { FieldContext } from '../FieldContext.ts'

export interface FieldList {
  element: HTMLElement
  /** Draws the fields that are still missing, up to this one. */
  drawUntil(id: string): void
}

/** How many are drawn in one go while the user scrolls: a slow phone needs less than a frame or two for them. */
const step = 20

/**
 * Fields one after another, in an element that is drawn once. The first of them are there at once; for the others the room is
 * kept, and they come before the window reaches them, or when somebody looks for one.
 */
export function drawFields(fields: readonly Descriptor[], context: FieldContext, atOnce: number): FieldList {
  const element = Object.assign(document.createElement('div'), { className: 'fields' })
  const away = Object.assign(document.createElement('div'), { className: 'fields-away' })
  element.append(away)
  offerFields({ element, fields, context })
  let drawn = 0

  const drawMore = (count: number): void => {
    const next = fields.slice(drawn, drawn + count)
    drawn += next.length
    away.before(...next.map((field) => drawField(field, context)))
    away.style.setProperty('--fields', String(fields.length - drawn))
    if (drawn === fields.length) away.remove()
  }
  drawMore(atOnce)
  if (drawn < fields.length) whenNear(away, () => drawMore(step), context.until)

  return {
    element,
    drawUntil: (id) => drawMore(fields.findIndex((field) => field.id === id) + 1 - drawn),
  }
}
