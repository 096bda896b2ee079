import { readXml, textsOf } from '../kit/xml.ts'
import type { Exchange } from './exchange.ts'

export interface Site {
  code: string
  description: string
  profileId: string
}

const path = '/vetra/WebWXPAuthenticateServlet'

/** The sites of the user: a root "Sites" with one "Site" for each, an element a value. */
export const sites: Exchange<{ user: string; level: string }, Site[]> = {
  method: 'GET',
  path,
  parameters: ({ user, level }) => ({ userId: user, userLevel: level, ACTION: 'GET_SITES', FORM_NO: '0' }),
  read(text) {
    const root = readXml(text)
    if (root?.nodeName !== 'Sites') throw new Error('No list of sites.')
    return [...root.getElementsByTagName('Site')].map((site) => textsOf(site, ['code', 'description', 'profileId']))
  },
}

export const selectSite: Exchange<{ user: string; site: Site }, string> = {
  method: 'GET',
  path,
  parameters: ({ user, site }) => ({
    userId: user,
    ACTION: 'SET_SELECTED_SITE_CODE',
    selectedSiteCode: site.code,
    selectedSiteDescr: site.description,
    selectedProfileId: site.profileId,
  }),
  read: (text) => text,
}
