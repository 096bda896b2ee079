import type Cropper from 'cropperjs'

/** Web views have no larger canvas, or give an empty picture. */
const longestSide = 4096

/** What stands in the frame, under the name of the whole picture; nothing where the web view gives none. */
export function croppedFile(cropper: Cropper, { name, type }: File): File | undefined {
  const canvas = cropper.getCroppedCanvas({ maxWidth: longestSide, maxHeight: longestSide })
  const [, written = '', data = ''] = /^data:([^;,]*)[^,]*,(.*)$/.exec(canvas?.toDataURL(type || 'image/png') ?? '') ?? []
  if (!data) return undefined
  const bytes = Uint8Array.from(atob(data), (sign) => sign.charCodeAt(0))
  // Of kinds that no browser writes, such as GIF, it makes a PNG.
  return new File([bytes], written === type ? name : `${name.replace(/\.[^.]*$/, '')}.png`, { type: written })
}
