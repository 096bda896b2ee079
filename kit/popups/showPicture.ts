/** A picture in its mark; the initials of what it stands for until it has come, and where there is none. `failed` hears that it won't come. */
export function showPicture(mark: HTMLElement, initials: Node | string, address: string, imageStyle = '', failed?: () => void): void {
  mark.replaceChildren(initials)
  mark.classList.add('noImgFound')
  if (!address) return
  const image = Object.assign(new Image(), { className: imageStyle, alt: '' })
  image.onload = () => {
    mark.replaceChildren(image)
    mark.classList.remove('noImgFound')
  }
  image.onerror = () => failed?.()
  image.src = address
}

/** "sales order" is SO, "SALES" is S, and "Wine & cheese" WC. */
export function initialsOf(name: string): string {
  const separator = [' ', '-', '_', ':'].find((sign) => name.includes(sign))
  const parts = separator ? name.split(separator) : [name]
  return parts
    .flatMap((part) => /[\p{L}\p{N}]/u.exec(part.toUpperCase()) ?? [])
    .slice(0, 2)
    .join('')
}
