import { getAssetImageURL } from './serverAddress.ts'

/** Hears that a picture can't be had: its place stays empty. */
export const leaveOut = ({ currentTarget }: Event): void => {
  ;(currentTarget as HTMLElement).hidden = true
}

/** Hears that a picture can't be had, and shows another one of the components' in its place. */
export const fallBackTo =
  (file: string) =>
  ({ currentTarget }: Event): void => {
    const picture = currentTarget as HTMLImageElement
    const other = `${getAssetImageURL()}/${file}`
    // The other picture may be missing, too.
    if (picture.getAttribute('src') !== other) picture.src = other
  }
