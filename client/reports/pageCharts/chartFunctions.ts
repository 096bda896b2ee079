/*
 * Makes the functions by which a page has its charts drawn. Those that draw read the JSON and find
 * the element first, and only then load `drawPageChart.ts`, which does the work. Faults in what
 * the page gave are thrown at it by the serial and bubble charts, while `createKitChart` and
 * `resizeGraphComp` show them in an alert. `close` is handed on to the export of kit charts.
 */
import { errorText, logged } from '../../../kit/log.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'
import type * as Drawing from './drawPageChart.ts'
import { elementOf } from './frames.ts'

/**
 * In `pixels`, 300, "300" and "300px" all come to 300; "100%", "" and 12.5 come to undefined.
 */
type Size = string | number | undefined

/** What draws comes with the first chart; a page learns at once of a text or an element that is wrong. */
const drawing = async (work: (drawing: typeof Drawing) => void | Promise<void>): Promise<void> => work(await import('./drawPageChart.ts'))

/**
 * For calls that don't wait: the page gets no promise, and what goes wrong while drawing is left
 * to `logged`.
 */
const draws = (work: Parameters<typeof drawing>[0]): void => void logged('charts', 'drawChart', () => drawing(work))

const told = (method: string, blanks: string, error: unknown): Promise<void> =>
  ZynAlert.showAlert(`Excpeiton :: ${method}${blanks}[${errorText(error)}]`)

/** Nothing for "100%" and the like: the place has its own size then. */
const pixels = (size: Size): number | undefined => (/^\d+(px)?$/.test(String(size).trim()) ? Number.parseInt(String(size), 10) : undefined)

export const chartFunctions = (close: () => void) => ({
  createChartFromJson(...given: string[]): void {
    // Only the first, third and ninth arguments count. With no JSON given, parsing the empty text
    // throws.
    const [json = '', , container = '', , , , , , kind] = given
    // Outside of `draws`, so that the page itself gets the error.
    const [config, place] = [JSON.parse(json), elementOf(container)]
    draws(({ drawSerial }) => drawSerial(place, config, kind))
  },

  createSerialChart(json: string, _id: string, container: string): void {
    const [config, place] = [JSON.parse(json), elementOf(container)]
    draws(({ drawSerial }) => drawSerial(place, config))
  },

  zoomChart: (): void => draws(({ zoomLast }) => zoomLast()),

  /** Width and height come in each other's place. */
  async createKitChart(
    json: string | object,
    id: string,
    container: string,
    height: Size,
    width: Size,
    file: string,
    user: string | null,
    subject: string,
  ): Promise<void> {
    try {
      const config: object = typeof json === 'string' ? JSON.parse(json) : json
      const place = elementOf(container)
      const isOwn = file === 'heatmap' || file === 'india'
      // `resizeGraphComp` finds the chart by this name: "a" and "DEMO" make "myChartIdaDEMO".
      const name = isOwn ? `${id}1` : `myChartId${id}${user ?? ''}`
      // With an empty user, `drawKit` leaves a chart out of the PDF; so these two kinds never go
      // into it.
      const manner = { file, name, width: pixels(width), height: pixels(height), user: isOwn ? '' : (user ?? ''), subject }
      // Awaited, so that errors from drawing reach the alert below. For a chart with a user, this
      // lasts until its picture is dealt with.
      await drawing(({ drawKit }) => drawKit(place, config, manner, close))
    } catch (error) {
      await told('createKitChart', '  ', error)
    }
  },

  resizeGraphComp: (name: string, width: Size, height: Size): Promise<void> =>
    drawing(({ resize }) => resize(name, pixels(width), pixels(height))).catch((error) => told('resizeGraphComp', ' ', error)),

  bubbleChart(json: string, container: string, across: string, up: string, _size: string, isNew: boolean): void {
    const data: object = JSON.parse(json)
    // Otherwise the page must have the canvas already, by the id "canvas" and the container's
    // name.
    if (isNew) {
      const inside = Object.assign(document.createElement('div'), { id: `Innerdiv${container}`, className: 'bubbleChartDiv' })
      inside.append(Object.assign(document.createElement('canvas'), { id: `canvas${container}`, className: 'bubbleChartDiv' }))
      elementOf(container).append(inside)
    }
    const place = elementOf(`canvas${container}`)
    draws(({ drawBubbles }) => drawBubbles(place, data, across, up))
  },
})
