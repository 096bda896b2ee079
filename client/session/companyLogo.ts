import { isOnline } from '../../bridges/phone/network.ts'
import { ZynStorage } from '../core/storage/ZynStorage.ts'
import { clientLogo } from '../device/files/images.ts'

const key = 'clientLogoPath'
const standard = 'images/ClientLogoTablet.png'
const none = 'Not Available'

/** The logo of the company that this phone works for: at once as it was last time, then as it is now. */
export function companyLogo(): HTMLElement {
  const picture = Object.assign(new Image(), { className: 'logo', alt: '' })
  const show = (address: string): void => {
    picture.hidden = !address
    if (address) picture.src = address
  }
  picture.addEventListener('error', () => show(standard), { once: true })
  const kept = ZynStorage.getLocalItem(key) ?? ''
  show(kept === none ? standard : kept)
  void clientLogo().then((found) => {
    // Each user has a copy of his own, which may still have to come: until then the one of before is right.
    if (!found && !isOnline()) return
    // The next start shows it at once. A picture that would fill the store comes later, as it did now.
    void ZynStorage.setItem(key, found.length > 100_000 ? null : found || none)
    if (!found || found !== kept) show(found || standard)
  })
  return picture
}
