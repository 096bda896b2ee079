/*
 * Opens the upload form for the profile image of the signed-in user. When the form reports
 * success, the stored image is renewed and the page is told to swap the picture in its posts.
 */
import { onPage } from '../../../kit/window.ts'
import { ContentPlugin } from '../../collab/documents/ContentPlugin.ts'
import { onlineEdition } from '../../collab/documents/mainEdition/onlineEdition.ts'
import { openForm } from '../../collab/documents/openForm.ts'
import { session } from '../../core/session.ts'
import { renewUserImage } from '../../device/files/images.ts'

/** The signed-in user gives himself another picture, and sees it wherever he has one. */
export function changePicture(until: AbortSignal): void {
  const { userID } = session.user
  const plugin = new ContentPlugin(onlineEdition)
  plugin.init({ IS_PROFILE_IMAGE: true, USER_ID: userID, HOST_URL: session.server.hostUrl, IS_HOSTED_MODE: session.hostedMode })
  // Set before the form opens, so that no result can be missed.
  plugin.onDone = async (event) => {
    if (event.action !== 'NONE') return
    // If renewing fails, the content from the form itself is shown, so the user sees his new
    // picture either way.
    const shown = await renewUserImage(userID, event.content).catch(() => event.content)
    // Skipped on a page that does not have this function.
    onPage<(path: string, userId: string) => string>('changeProfilePicOfPosts')?.(shown, userID)
  }
  openForm(plugin.getAddUI(), until)
}
