/*
 * Makes the field kinds whose value is chosen on a map, one for positions and one for routes. A
 * common maker draws the words and the picture and opens the popup, while a MapFormat supplies
 * what differs: the reading of a value and the choice shown beside the map. A changed value goes
 * from the popup to the entry.
 */
import { html } from 'lit'
import mapPin from 'lucide-static/icons/map-pin.svg?raw'
import type { FieldEntry } from '../../client/fields/FieldEntry.ts'
import type { FieldKind } from '../../client/fields/FieldKind.ts'
import { icon } from '../../kit/icon.ts'
import type { Place } from '../../kit/maps/maps.ts'
import { hasFormat } from '../hasFormat.ts'
import type { ChoosingManner, MapChoice } from './MapChoice.ts'
import { MapPicture } from './MapPicture.ts'
import { openMapPopup } from './openMapPopup.ts'
import { PositionChoice } from './PositionChoice.ts'
import { positionWords, readPosition } from './positionText.ts'
import { RouteChoice } from './RouteChoice.ts'
import { readRoute, routeWords, type Stop } from './routeText.ts'

interface MapFormat {
  /** What the form says of a value. */
  words(value: string): string
  /** What its picture shows; nothing where it names no place. */
  places(value: string): Place | readonly Stop[] | undefined
  choose(value: string, manner: ChoosingManner): MapChoice
}

/**
 * One picture for each entry, so that drawing the form again updates the map that is there instead
 * of making another. The weak keys don't keep an entry alive.
 */
const pictures = new WeakMap<FieldEntry, MapPicture>()

function drawPicture(entry: FieldEntry, shown: Place | readonly Stop[]): HTMLElement {
  const picture = pictures.get(entry) ?? new MapPicture(entry.context.until)
  pictures.set(entry, picture)
  picture.element.id = `${entry.field.id}.map`
  picture.show(shown)
  return picture.element
}

/** It can't be typed: wherever the field is tapped, the map opens. */
const mapField = (name: string, formats: readonly string[], { words, places, choose }: MapFormat): FieldKind => ({
  name,
  labelStyle: 'client-map-label',
  fits: (field) => hasFormat(field, ...formats),
  words,
  draw({ id }, state, entry) {
    const styles = 'client-map-field clientTextFieldEditor fontstylewidget'
    const shown = places(state.value)
    // The field's id stands on one element only: on the textarea while the entry is locked, else
    // on the button from mark(), and then the words get an id of their own to describe that
    // button.
    return html`${
      entry.isLocked(state)
        ? html`<textarea id=${id} class=${styles} rows="1" readonly .value=${words(state.value)}></textarea>`
        : html`<div id="${id}.words" class=${styles}>${words(state.value)}</div>`
    }${shown ? drawPicture(entry, shown) : null}`
  },
  mark(field, state, entry) {
    const open = async (): Promise<void> => {
      // The entry's value is read at the tap, not when the button was drawn. An empty string that
      // comes back is a choice too, as when all stops were taken out; only undefined leaves the
      // entry alone.
      const value = await openMapPopup(field, (manner) => choose(entry.value, manner), entry.context.until)
      if (value !== undefined) entry.choose(value)
    }
    // Scripts of the page read the value from the element that has the field's id.
    return entry.isLocked(state)
      ? null
      : html`<button type="button" id=${field.id} fieldid=${field.id} class="button whole" value=${state.value} aria-describedby="${field.id}.words"
          @click=${open}>${icon(mapPin)}</button>`
  },
})

export const mapFields: readonly FieldKind[] = [
  mapField('map', ['xmltype', 'Map'], {
    words: positionWords,
    places: readPosition,
    choose: (value, manner) => new PositionChoice(value, manner),
  }),
  mapField('bipolarMap', ['bipolarMap'], {
    words: routeWords,
    // One known place is enough for a picture, and then all stops are handed on, also those
    // without a place. A route of nothing but such stops gets no picture.
    places(value) {
      const stops = readRoute(value)
      return stops.some(({ place }) => place) ? stops : undefined
    },
    choose: (value, manner) => new RouteChoice(value, manner),
  }),
]
