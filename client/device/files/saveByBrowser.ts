/** Browsers save a document of the server by themselves, under this name. */
export function saveByBrowser(href: string, name: string): void {
  const link = Object.assign(document.createElement('a'), { href, download: name })
  document.body.append(link)
  link.click()
  link.remove()
}
