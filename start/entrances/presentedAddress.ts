const parameter = '?productName='

/**
 * The pages that the address of a presentation names: all that stands behind its parameter, also further "?" and "&". Nothing where that is
 * no start page of a presentation, such as a script.
 */
export function presentedAddress(address: string): string | undefined {
  const place = address.indexOf(parameter)
  if (place < 0) return undefined
  const pages = address.slice(place + parameter.length)
  // As the browser would read it.
  const { protocol, pathname } = Object.assign(document.createElement('a'), { href: pages })
  return /^(?:file|https?):$/.test(protocol) && pathname.endsWith('/index.html') ? pages : undefined
}
