import chart from 'lucide-static/icons/chart-column.svg?raw'
import factory from 'lucide-static/icons/factory.svg?raw'
import flask from 'lucide-static/icons/flask-conical.svg?raw'
import handshake from 'lucide-static/icons/handshake.svg?raw'
import landmark from 'lucide-static/icons/landmark.svg?raw'
import grid from 'lucide-static/icons/layout-grid.svg?raw'
import plane from 'lucide-static/icons/plane.svg?raw'
import receipt from 'lucide-static/icons/receipt-text.svg?raw'
import settings from 'lucide-static/icons/settings.svg?raw'
import truck from 'lucide-static/icons/truck.svg?raw'
import userCog from 'lucide-static/icons/user-cog.svg?raw'
import warehouse from 'lucide-static/icons/warehouse.svg?raw'
import { icon } from '../../../kit/icon.ts'
import { applicationIcon } from '../../device/files/images.ts'

const drawings: Record<string, string | undefined> = {
  SFA: handshake,
  MFG: factory,
  SCM: truck,
  WMS: warehouse,
  BI: chart,
  FIN: receipt,
  ADM: userCog,
  RND: flask,
  TRV: plane,
  PIT: landmark,
  SYS: settings,
}

/** How an application is known at a glance: by the server's picture, or by a drawing until that has come. */
export function applicationMark(application: string): HTMLElement {
  const code = application.toUpperCase()
  const drawing = drawings[code]
  const mark = document.createElement('span')
  mark.className = `mark solid ${drawing ? `${code}Icon` : 'zynIcon'}`
  mark.append(icon(drawing ?? grid))
  void applicationIcon(application).then((address) => showPicture(mark, address))
  return mark
}

/** The drawing stays where there is no picture, or none that the web view can read. */
async function showPicture(mark: HTMLElement, address: string): Promise<void> {
  if (!address) return
  const picture = Object.assign(new Image(), { src: address, alt: '' })
  const isReadable = await picture.decode().then(
    () => true,
    () => false,
  )
  if (isReadable) mark.replaceChildren(picture)
}
