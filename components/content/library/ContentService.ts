import { BehaviorSubject, Subject } from 'rxjs'

/** "ALL" stands for every series. */
export const allSeries = 'ALL'

/** Which documents are shown, and in which order. */
export interface ContentChoice {
  refSer: readonly string[]
  isPinnedOnly: boolean
  groupBy: 'docContent' | 'association'
  /** By name, from A or from Z; as the server lists them until somebody sorts them. */
  isDesc?: boolean
  docTypes: readonly string[]
  fileTypes: readonly string[]
}

const first: ContentChoice = { refSer: [allSeries], isPinnedOnly: false, groupBy: 'docContent', docTypes: [], fileTypes: [] }

/** What the user has chosen above the list. */
export class ContentService {
  readonly choice$ = new BehaviorSubject(first)
  readonly onGroupByChange = new Subject<ContentChoice['groupBy']>()

  constructor() {
    this.onGroupByChange.subscribe((groupBy) => this.change({ groupBy }))
  }

  change(choice: Partial<ContentChoice>): void {
    this.choice$.next({ ...this.choice$.value, ...choice })
  }

  sortByRefSer(series: readonly string[]): void {
    this.change({ refSer: series })
  }

  toggleHeaderPinned(isPinnedOnly: boolean): void {
    this.change({ isPinnedOnly })
  }

  toggleHeaderPin(): void {
    this.toggleHeaderPinned(!this.choice$.value.isPinnedOnly)
  }
}
