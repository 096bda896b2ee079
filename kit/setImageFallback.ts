/** Fades a picture in once it has come; where it doesn't come, another takes its place. */
export function setImageFallback(picture: HTMLImageElement, fallback: string): void {
  const show = (): void => {
    picture.style.opacity = '1'
  }
  picture.style.transition = 'opacity 200ms'
  picture.style.opacity = '0'
  picture.addEventListener('load', show)
  picture.addEventListener(
    'error',
    () => {
      picture.addEventListener('error', show) // its name, then
      picture.src = fallback
    },
    { once: true },
  )
  // One that the web view still had won't tell.
  if (picture.complete && picture.naturalWidth) show()
}
