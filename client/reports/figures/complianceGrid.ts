import { html } from 'lit'
import { showServerPage } from '../../core/frame/serverFrame.ts'
import { openComponentPopup } from '../../core/hosted/openComponentPopup.ts'
import { serverPage } from '../../core/requests/address.ts'
import { onPhone, session } from '../../core/session.ts'

const addressOf = (person: string, filters: string): string => {
  const query = `?metadataname=compliancegrid&personName=${encodeURIComponent(person)}${filters}&FLAG=N`
  return (serverPage(session.page.drillDownPagePath) ?? '') + query
}

const features = 'menubar=no,toolbar=no,location=no,resizable=yes,scrollbars=yes,status=no,height=550,width=800,top=100,left=300'

/** In a browser the server's page about a person has a window of its own. */
const getOnClickOpenGrid = (person: string, filters: string): unknown => open(addressOf(person, filters), '_blank', features)

/** On a phone it lies over the dashboard. */
function getOnClickOpenGridMob(person: string, filters: string, until: AbortSignal): void {
  const place = document.createElement('div')
  const { shown } = openComponentPopup(html`<h2>${person}</h2>${place}`, { title: person, styles: { popup: 'complaincePopupPnl' }, until })
  const frame = { className: 'complainceFramePadding', title: person, src: addressOf(person, filters) }
  void showServerPage(place, { draw: () => Object.assign(document.createElement('iframe'), frame), until: shown })
}

/** What the server knows of how a person keeps to his plan. `filters`: "&region=N". */
export const openCompliance = (person: string, filters: string, until: AbortSignal): void =>
  void (onPhone() ? getOnClickOpenGridMob(person, filters, until) : getOnClickOpenGrid(person, filters))
