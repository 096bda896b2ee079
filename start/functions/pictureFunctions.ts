import listImage from './iconListImage.svg?inline'

/** In place of a picture that can't be loaded. Should this one fail, too, the page asks again, and nothing more is tried. */
function setDefltMenuImg(image: HTMLImageElement): void {
  if (image.src !== listImage) image.src = listImage
}

/** Shows the message that belongs to a picture, below it. */
function displayMessageInCompact(image: HTMLElement, message: HTMLElement | null): void {
  if (!message) return
  message.style.left = `${image.offsetLeft - 16}px`
  message.style.display = 'block'
}

function displayNoneInCompact(_: HTMLElement, message: HTMLElement | null): void {
  if (message) message.style.display = 'none'
}

const photos = () => import('../../client/collab/documents/mainEdition/pagePhotos.ts')

/** What the server's markup does with pictures: its menus, its marks for errors, and photos for a field of the open record, by its id. */
export const pictureFunctions = {
  setDefltMenuImg,
  displayMessageInCompact,
  displayNoneInCompact,
  captureImg: async (field: string) => (await photos()).captureImg(field),
  uploadImg: async (field: string) => (await photos()).uploadImg(field),
  viewCapturedImg: async (field: string) => (await photos()).viewCapturedImg(field),
}
