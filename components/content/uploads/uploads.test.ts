/*
 * Drives the upload panel through showUpload in a browser page, with statuses made by the writer
 * that belongs to its reader. Three files are reported, one of them is aborted, and later reports
 * show what becomes of it.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { forgetUser } from '../../../kit/ofUser.ts'
import { writeUploadStatus } from '../../../wire/documents/uploadStatus.ts'
import { showUpload } from './showUpload.ts'

afterEach(() => {
  forgetUser()
  vi.unstubAllGlobals()
})

test('a file that is given up goes at once, and comes back when it has arrived all the same', async () => {
  // Takes the place of the page's abortUpload, which the panel calls with the id of the file.
  const abortUpload = vi.fn()
  vi.stubGlobal('abortUpload', abortUpload)
  const tell = (id: string, more = {}): void =>
    showUpload(
      writeUploadStatus('content_library', {
        id,
        name: `${id}.pdf`,
        size: '3.12',
        type: 'pdf',
        iconUrl: '',
        completed: 10,
        uploadSuccessful: false,
        uploadingAborted: 0,
        ...more,
      }),
    )
  for (const id of ['one', 'two', 'three']) tell(id)
  await expect.element(page.getByRole('heading', { name: 'Uploading 3 files' })).toBeVisible()
  await page.getByRole('button', { name: 'Abort' }).first().click()
  expect(abortUpload).toHaveBeenCalledWith('one')
  await expect.element(page.getByText('one.pdf')).not.toBeInTheDocument()
  tell('one', { uploadSuccessful: true })
  tell('two', { uploadSuccessful: true })
  await expect.element(page.getByText('one.pdf')).toBeVisible()
  // The files one and two have arrived by now; three is still at 10, so its Abort button is the
  // one that is left.
  await expect.poll(() => page.getByRole('img', { name: 'Uploaded' }).elements().length).toBe(2)
  expect(page.getByRole('button', { name: 'Abort' }).elements()).toHaveLength(1)
})
