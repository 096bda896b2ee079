import { hear } from '../../client/core/news.ts'
import { session, type User } from '../../client/core/session.ts'

/** By their ids; not all start pages have these elements. */
const values: Record<string, keyof User> = {
  empName: 'empName',
  userID: 'userID',
  empCode: 'empCode',
  empDesignation: 'designation',
  deptCode: 'deptCode',
}

/** Page scripts read there who works with the client. A form may have fields of the same ids. */
function nameUser(): void {
  for (const [id, name] of Object.entries(values)) {
    const element = document.querySelector(`body > #${id}[hidden]`)
    if (element) element.textContent = String(session.user[name])
  }
}

const always = new AbortController().signal
hear('signed in', nameUser, always)
hear('signed out', nameUser, always)
