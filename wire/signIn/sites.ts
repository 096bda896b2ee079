import { textsOf } from '../../kit/texts/xml.ts'
import type { Exchange } from '../exchange.ts'
import { emptyList, readListXml } from '../xmlReply.ts'
import { readYesOrNothing } from '../yesOrNo.ts'

export interface Site {
  code: string
  description: string
  profileId: string
  /** "ENTERPRISE", "FIN_ENTITY" or "FACILITY_CODE", where the server tells sites apart. */
  siteType: string
  city: string
}

const path = '/vetra/WebWXPAuthenticateServlet'

const siteFields = ['code', 'description', 'profileId', 'siteType', 'city'] as const satisfies (keyof Site)[]

/** The sites of the user: one "Site" for each, an element a value. */
export const sites: Exchange<{ user: string; level: string }, Site[]> = {
  needs: 'proof',
  method: 'GET',
  path,
  parameters: ({ user, level }) => ({ userId: user, userLevel: level, ACTION: 'GET_SITES', FORM_NO: '0' }),
  nothing: emptyList,
  read: (text) => readListXml(text, 'Site').map((site) => textsOf(site, siteFields)),
}

/** The server may say nothing to it. What else is no yes leaves the user where he is: orders would be booked for the other site. */
export const selectSite: Exchange<{ user: string; site: Pick<Site, 'code' | 'description' | 'profileId'> }, string> = {
  needs: 'proof',
  method: 'GET',
  path,
  parameters: ({ user, site }) => ({
    userId: user,
    ACTION: 'SET_SELECTED_SITE_CODE',
    selectedSiteCode: site.code,
    selectedSiteDescr: site.description,
    selectedProfileId: site.profileId,
  }),
  read(text) {
    readYesOrNothing(text)
    return text
  },
}
