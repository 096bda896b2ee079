import { getAssetImageURL } from './serverAddress.ts'

/** Hears that a picture can't be had: its place stays empty. */
export const leaveOut = ({ currentTarget }: Event): void => {
  ;(currentTarget as HTMLElement).hidden = true
}

/** Hears that a picture can't be had, and shows another one of the components' in its place. Without a network that may be missing, too. */
export const fallBackTo =
  (file: string) =>
  (event: Event): void => {
    const picture = event.currentTarget as HTMLImageElement
    const other = `${getAssetImageURL()}/${file}`
    if (picture.getAttribute('src') === other) leaveOut(event)
    else picture.src = other
  }
