import { onPage } from '../../../kit/window.ts'
import { tellUser } from '../../host/messages.ts'

/** What the client around the library does for it. */
type PageService = 'saveDocInContentLibrary' | 'openSharePlugin' | 'displayUsageDetailsLog' | 'downloadFile'

export function callPage(name: PageService, ...given: unknown[]): void {
  const service = onPage<(...given: unknown[]) => unknown>(name)
  if (service) service(...given)
  else void tellUser('This page can’t do that.')
}
