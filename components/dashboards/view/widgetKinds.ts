import type { ComponentConfig } from '../../../wire/figures/hosted/dashboards.ts'

/** What a widget tells its host: what was tapped, the chosen row, a link or all of them, a document to show, or that its data are others now. */
type Reaction = 'openDrillDown' | 'setSelectedFeed' | 'setTotal' | 'performLinkAction' | 'onLinksCreation' | 'invokeLink' | 'reload'

export interface WidgetKind {
  element: string
  load(): Promise<unknown>
  /** The property that takes its data. */
  input: string
  events?: Readonly<Record<string, Reaction>>
  /** Further properties, from what the dashboard says of its component. */
  more?(config: ComponentConfig): object
  /** Its data are rows; a tree has others below them, and gets them all. */
  hasRows?: boolean
  /** The widget shows a single record, from which links start. */
  isRecord?: boolean
  /** The field of a link that the widget shows itself. */
  ownLink?: string
  /** The widget draws cards of its own, and needs none around it. */
  isBare?: boolean
}

const taps = { onDrillDown: 'openDrillDown', onRowSelect: 'setSelectedFeed' } as const
const rows = { events: taps, hasRows: true }

const chart: WidgetKind = {
  element: 'chart-component',
  load: () => import('../widgets/ChartComponent.ts'),
  input: 'reportData',
  hasRows: true,
  more: ({ compType, chartProperties }) => ({ type: compType, chartProperties }),
}
const tree: WidgetKind = { element: 'tree-component', load: () => import('../widgets/TreeComponent.ts'), input: 'response' }

/** By the type of a component. */
export const widgetKinds: Readonly<Record<string, WidgetKind>> = {
  'pivot-grid': { element: 'pivot-grid', load: () => import('../pivot/PivotGrid.ts'), input: 'reportData', ...rows },
  'simple-grid': { element: 'simple-grid', load: () => import('../pivot/PivotGrid.ts'), input: 'dashboardData', ...rows },
  'pv-chart': {
    element: 'pv-chart',
    load: () => import('../pivot/PvChart.ts'),
    input: 'dashboardData',
    hasRows: true,
    events: { ...taps, onGetData: 'setTotal' },
    more: ({ chartType = '' }) => ({ chartType }),
  },
  'pv-component': { element: 'pv-component', load: () => import('../pivot/PvComponent.ts'), input: 'reportData', hasRows: true },
  'bar-line-chart': { element: 'bar-line-chart', load: () => import('../pivot/PvChart.ts'), input: 'reportData', ...rows },
  'chart-component': chart,
  DOUGHNUT: chart,
  H_BAR: chart,
  kpi: { element: 'kpi-cards', load: () => import('../widgets/KpiCards.ts'), input: 'data', hasRows: true },
  'feed-component': { element: 'feed-component', load: () => import('../widgets/FeedComponent.ts'), input: 'reportData', ...rows },
  'tree-component': tree,
  'coaching-dashboard': tree,
  'assessment-details': tree,
  'account-activity': {
    element: 'account-activity-list',
    load: () => import('../accounts/AccountActivityComponent.ts'),
    input: 'response',
  },
  'background-job-status': {
    element: 'background-job-status',
    load: () => import('../widgets/BackgroundJobStatus.ts'),
    input: 'dashboardData',
  },
  'user-info': {
    element: 'user-info',
    load: () => import('../widgets/UserInfoComponent.ts'),
    input: 'dashboardData',
    events: { ...taps, onLink: 'performLinkAction' },
    ownLink: 'Deactivate',
  },
  'content-library': {
    element: 'content-library',
    load: () => import('../../content/library/ContentLibraryComponent.ts'),
    input: 'response',
    events: { onContentAttached: 'reload', onLinksCreation: 'onLinksCreation', onFilePreview: 'invokeLink' },
  },
  'course-library': {
    element: 'course-library',
    load: () => import('../../content/courses/CourseLibraryComponent.ts'),
    input: 'courseLibData',
    events: { onRefreshCourseData: 'reload' },
    isBare: true,
  },
  'summary-timeline': {
    element: 'summary-timeline',
    load: () => import('../calls/SummaryTimelineComponent.ts'),
    input: 'dashboardData',
    events: taps,
    isBare: true,
  },
  'customer-history': {
    element: 'customer-history',
    load: () => import('../calls/CustomerCallHistoryComponent.ts'),
    input: 'dashboardData',
    isRecord: true,
  },
  'history-list': { element: 'history-list', load: () => import('../calls/HistoryListComponent.ts'), input: 'dashboardData' },
}
