/** Makes the list of suggestions as wide as the field that it belongs to. */
export function getSuggestBoxStyleElement(width: number): void {
  if (width > 0) document.documentElement.style.setProperty('--suggestions', `${width}px`)
}
