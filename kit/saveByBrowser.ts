/** Browsers save a document of the server by themselves, under this name. */
export function saveByBrowser(href: string, name: string): void {
  const link = Object.assign(document.createElement('a'), { href, download: name })
  document.body.append(link)
  link.click()
  link.remove()
}

/** The same for what the page has already. Gives the address under which browsers find it for a minute. */
export function saveContent(content: Blob, name: string): string {
  const address = URL.createObjectURL(content)
  saveByBrowser(address, name)
  setTimeout(() => URL.revokeObjectURL(address), 60_000)
  return address
}
