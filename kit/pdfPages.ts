import './olderWebViews.ts'
import type { PDFDocumentProxy } from 'pdfjs-dist'

/** The pages of a document, to be drawn one by one. */
export interface PdfPages {
  count: number
  /** The page in so many pixels of the screen; it throws when the page can't be drawn. */
  draw(page: number, width: number): Promise<HTMLCanvasElement>
  /** Its words, unseen, where they stand in the drawing. */
  drawText(page: number, width: number): Promise<HTMLElement>
  close(): void
}

/** Some pictures of scanners can't be read without these. */
const readers = import.meta.glob<string>('../node_modules/pdfjs-dist/wasm/{jbig2,openjpeg}.wasm', { query: '?url', import: 'default' })

class Readers {
  fetch = async ({ filename }: { filename: string }): Promise<Uint8Array> => {
    const find = Object.entries(readers).find(([path]) => path.endsWith(`/${filename}`))?.[1]
    if (!find) throw new Error(`There is no ${filename}.`)
    return new Uint8Array(await (await fetch(await find())).arrayBuffer())
  }
}

type Library = typeof import('pdfjs-dist')
let library: Promise<Library> | undefined

/** The edition for older web views: the other one doesn't start in those that are a year behind. */
async function load(): Promise<Library> {
  const [found, { default: Worker }] = await Promise.all([import('pdfjs-dist/legacy/build/pdf.mjs'), import('./pdfWorker.ts?worker')])
  found.GlobalWorkerOptions.workerPort = new Worker()
  return found
}

/** Loads on first use what PDF files are read with. Whoever will soon need it can ask for it earlier. */
function preparePdf(): Promise<Library> {
  library ??= load().catch((error) => {
    library = undefined // there may be a network the next time
    throw error
  })
  return library
}

/** Throws when it is no PDF file, or a broken one. */
export async function openPdf(file: Blob): Promise<PdfPages> {
  const { getDocument } = await preparePdf()
  const task = getDocument({ data: await file.arrayBuffer(), BinaryDataFactory: Readers })
  const pdf = await task.promise
  return {
    count: pdf.numPages,
    draw: (page, width) => draw(pdf, page, width),
    drawText: (page, width) => drawText(pdf, page, width),
    close: () => void task.destroy(),
  }
}

/** More would cost a phone its memory, and nobody would see it. */
const finest = 2

async function draw(pdf: PDFDocumentProxy, number: number, width: number): Promise<HTMLCanvasElement> {
  const page = await pdf.getPage(number)
  const scale = (width * Math.min(devicePixelRatio, finest)) / page.getViewport({ scale: 1 }).width
  const viewport = page.getViewport({ scale })
  const canvas = Object.assign(document.createElement('canvas'), {
    width: Math.floor(viewport.width),
    height: Math.floor(viewport.height),
  })
  await page.render({ canvas, viewport }).promise
  page.cleanup()
  return canvas
}

async function drawText(pdf: PDFDocumentProxy, number: number, width: number): Promise<HTMLElement> {
  const [{ TextLayer }, page] = await Promise.all([preparePdf(), pdf.getPage(number)])
  const viewport = page.getViewport({ scale: width / page.getViewport({ scale: 1 }).width })
  const container = Object.assign(document.createElement('div'), { className: 'pdfText' })
  container.style.setProperty('--total-scale-factor', String(viewport.scale))
  await new TextLayer({ textContentSource: page.streamTextContent(), container, viewport }).render()
  return container
}
