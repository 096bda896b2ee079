/** Turns an XML text into the markup that a style sheet makes of it. */
export type Transform = (xml: string) => Promise<string>

function parse(text: string): Document {
  const document = new DOMParser().parseFromString(text, 'text/xml')
  if (document.getElementsByTagName('parsererror').length) throw new Error('No XML.')
  return document
}

/** A style sheet, ready to be applied. Throws when it is none. */
export async function readSheet(text: string): Promise<Transform> {
  return 'XSLTProcessor' in globalThis ? byBrowser(text) : byLibrary(text)
}

function byBrowser(sheet: string): Transform {
  const processor = new XSLTProcessor()
  processor.importStylesheet(parse(sheet))
  // Pictures and scripts in what comes out must not load before it has been cleaned.
  const inert = document.implementation.createHTMLDocument()
  return async (xml) => {
    const result: DocumentFragment | null = processor.transformToFragment(parse(xml), inert)
    if (!result) throw new Error('The style sheet can not be applied.')
    const box = inert.createElement('div')
    box.append(result)
    return box.innerHTML
  }
}

/** The same engine, for browsers that have taken theirs out. */
async function byLibrary(sheet: string): Promise<Transform> {
  const { XmlDocument, XsltStylesheet } = await import('libxslt-wasm')
  const stylesheet = await XsltStylesheet.fromString(sheet)
  return async (xml) => {
    const source = await XmlDocument.fromString(xml)
    const result = await stylesheet.apply(source)
    const markup = result.toHtmlString()
    source.delete()
    result.delete()
    return markup
  }
}
