import { ofUser } from '../../../kit/ofUser.ts'
import { serverName } from '../../core/serverName.ts'
import { session } from '../../core/session.ts'
import { signIn } from '../signIn.ts'

const nowhere = { application: '', site: '', server: '', user: '' }
/** Where the user has landed, and under which name he has signed in. */
export const workplace = ofUser(() => ({ ...nowhere }))

/** Under which name the user has signed in: his code may be another one. */
export const signedInAs = (): string => workplace().user || session.user.userID

/** Whether this user was here when the session was lost: what he was entering waits for him alone. */
export const isBack = (userId: string, serverUrl: string): boolean =>
  signedInAs().toLowerCase() === userId.toLowerCase() && workplace().server === serverName(serverUrl)

/** The application, site and server where the user was when his session was lost: he goes on there. Whoever sets up a connection chooses anew. */
export const formerWorkplace = (): typeof nowhere => (signIn.connection ? nowhere : workplace())
