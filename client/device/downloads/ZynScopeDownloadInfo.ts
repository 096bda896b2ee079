/*
 * Importing this is enough to show the news of loading data models in a line.
 */
import { hear } from '../../core/news.ts'
import { DownloadInfo } from './DownloadInfo.ts'

/** For data models. */
export const ZynScopeDownloadInfo = new DownloadInfo()

hear('data models loading', ({ status }) => ZynScopeDownloadInfo.setStatus(status), new AbortController().signal)
