const tag = document.querySelector<HTMLMetaElement>('meta[name="viewport"]')
const own = tag?.content ?? ''

/** Keeps the page as high as the window is now, so that an opening keyboard doesn't squeeze it. */
export function setViewportHeight(): void {
  if (!tag) return
  const width = innerWidth
  tag.content = `${own}, height=${innerHeight || document.body.offsetHeight}`
  const turned = (): void => {
    if (innerWidth === width) return
    // A phone that is turned or unfolded has another height, and keyboards open there too: from now on the page follows the window.
    tag.content = own
    removeEventListener('resize', turned)
  }
  addEventListener('resize', turned)
}

export function setViewportHeightForAndroid(): void {
  if (/android/i.test(navigator.userAgent)) setViewportHeight()
}
