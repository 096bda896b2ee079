import type { Change } from '../exchange.ts'
import { documentServlet } from './documentPath.ts'

const action = 'UPLOAD_PROFILE_IMG'

/** Go with the file itself, which the server then only receives. */
export const profileFileParameters = { ACTION: action, isStoreUserImg: 'false' }

/** Makes the file that `sendChosenFile` has brought the picture of the user whose code is its name. */
export const storeProfileImage: Change<undefined, string> = {
  needs: 'answer',
  changes: true,
  method: 'POST',
  path: documentServlet(),
  parameters: () => ({ ACTION: action, isStoreUserImg: 'true' }),
  read: (text) => text,
}

/** Where the server gives out the picture of a user. */
export const profileImagePath = (userId: string): string => `/vetra/resource/images/users/${encodeURIComponent(userId.trim())}.png`
