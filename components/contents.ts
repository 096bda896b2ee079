import type { Entry } from './host/mounting/entries.ts'

/** Which name has which element, and in which file. Nothing is loaded before a page places it. */
export const contents: Readonly<Record<string, Entry>> = {
  datagrid: { element: 'data-grid', load: () => import('./dashboards/widgets/DataGrid.ts') },
  'video-player': { element: 'video-player', load: () => import('./content/VideoPlayer.ts') },
}
