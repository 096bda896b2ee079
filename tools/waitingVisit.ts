import type { NewTransaction } from '../client/offline/queue/StoredTransaction.ts'

/** For tests: a visit report that its user has finished without a network. */
export const waitingVisit = (user: string, more: Partial<NewTransaction> = {}): NewTransaction => ({
  finish: { object: 'visit', form: 1, formType: '', editorId: `${user}5`, mode: 'A', keys: '', details: '<Detail1/>', forced: false },
  objectType: 'T',
  title: 'Visits',
  key: 'K',
  objectKey: 'visit',
  savedAt: 1,
  attachments: [],
  owner: { user, server: '', application: '' },
  ...more,
})
