/*
 * Maps the name by which a page asks for a component to the tag of its element and to a function
 * that imports its module. The imports are dynamic, so reading the record costs nothing and a
 * module is fetched when its load is called. The record cards are made from a list of object names
 * and spread in among the others.
 */
import type { Entry } from './host/mounting/entries.ts'

/**
 * The fourteen names differ in nothing but the tag: "site" becomes the pair "site-details" and an
 * entry with that same tag. They share one module, so a change to RecordCard.ts reaches all of
 * them.
 */
const cards = [
  ...(['customer', 'item-series', 'supplier', 'employee', 'account', 'cost-center', 'credit-term', 'site', 'taxenv'] as const),
  ...(['taxclass', 'taxchap', 'finentity', 'strg-customer', 'sundry'] as const),
].map((object): [string, Entry] => [
  `${object}-details`,
  { element: `${object}-details`, load: () => import('./assistant/cards/RecordCard.ts') },
])

/** Which name has which element, and in which file. Nothing is loaded before a page places it. */
export const contents: Readonly<Record<string, Entry>> = {
  'acc-activity-graph': {
    element: 'account-activity-graph',
    // Key and tag may differ, as they do here. The tag has to be the one that the loaded file
    // registers, or the page would get an element without behaviour.
    load: () => import('./dashboards/accounts/AccountActivityGraphComponent.ts'),
  },
  'account-activity': { element: 'account-activity', load: () => import('./dashboards/accounts/AccountActivity.ts') },
  'app-search-menu': { element: 'app-search-menu', load: () => import('./assistant/searchMenu/SearchMenuComponent.ts') },
  'change-password': { element: 'change-password', load: () => import('./assistant/password/ChangePasswordComponent.ts') },
  'asn-qr': { element: 'asn-qr', load: () => import('./content/codes/AsnQrComponent.ts') },
  ...Object.fromEntries(cards),
  'content-library': { element: 'content-library', kind: 'task', load: () => import('./content/library/ContentLibraryComponent.ts') },
  dashboard: { element: 'dashboard-entry', load: () => import('./dashboards/view/DashboardEntryComponent.ts') },
  'dashboard-filter': { element: 'dashboard-filter', load: () => import('./dashboards/filters/DashboardFilterComponent.ts') },
  datagrid: { element: 'data-grid', load: () => import('./dashboards/widgets/DataGrid.ts') },
  'user-invitation': { element: 'user-invitation', load: () => import('./assistant/invitations/UserInvitation.ts') },
  'employee-qr': { element: 'employee-qr', load: () => import('./content/codes/EmployeeQrComponent.ts') },
  'my-tagging': { element: 'my-tagging', load: () => import('./content/tagging/MyTagging.ts') },
  'place-time-entity': { element: 'app-placetimeentity', load: () => import('./content/places/PlaceTimeEntityComponent.ts') },
  'presentation-page': {
    element: 'presentation-page',
    // The path stands as a literal inside the import, since a bundler finds the pieces to split
    // off by reading such calls.
    load: () => import('./content/presentations/PresentationPageComponent.ts'),
  },
  'vek-assistant': { element: 'vek-assistant', load: () => import('./assistant/talk/VekAssistantComponent.ts') },
  'pdf-viewer': { element: 'pdf-viewer', load: () => import('./content/pageView/PdfViewerComponent.ts') },
  'video-player': { element: 'video-player', load: () => import('./content/VideoPlayer.ts') },
}
