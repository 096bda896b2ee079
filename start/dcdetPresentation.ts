import { presentedAddress } from './entrances/presentedAddress.ts'

/** Pages for a customer, over the whole window. They are somebody's own, and run without the rights of the client. */
const src = presentedAddress(location.href)
if (src) {
  const frame = Object.assign(document.createElement('iframe'), { title: document.title })
  frame.setAttribute('sandbox', 'allow-scripts')
  const fill = (): void => void Object.assign(frame, { width: String(innerWidth), height: String(innerHeight) })
  addEventListener('resize', fill)
  fill()
  frame.src = src
  document.getElementById('container')!.append(frame)
}
