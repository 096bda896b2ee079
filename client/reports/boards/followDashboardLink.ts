import { isHostLink } from '../../../wire/details/LinkActionInfoBean.ts'
import type { DashboardLink } from '../../../wire/figures/hosted/dashboardLink.ts'
import { currentPage } from '../../core/frame/pages.ts'
import { session } from '../../core/session.ts'
import { followLink } from '../../objects/actions/followLink.ts'
import { entryOf } from '../../objects/details/entryOf.ts'
import { ObjDetails } from '../../objects/details/ObjDetails.ts'
import { addForComponent } from './addForComponent.ts'

/** Opens what a component dashboard links to, over whatever page is open. */
export async function followDashboardLink({ link, keys, object, isAnyRowSelected, row }: DashboardLink): Promise<void> {
  session.currentContext = 'Dashboard'
  const entry = object.trim() ? await entryOf(object) : { name: '', type: '', title: link.title, id: '' }
  if (!entry) return
  if (row['@fromHost'] === 'true') return addForComponent(await entryOf(link.targetObject.trim() || object), row)
  const records = isAnyRowSelected ? [{ key: keys, keyNames: '', data: row }] : []
  // The key is already that of the record to which the link leads.
  const own = isHostLink(link) ? link : { ...link, linkArg: '' }
  await followLink({ entry, details: ObjDetails.getObjDetails(object), records, from: currentPage }, own)
}
