import { objectsIn } from '../../../kit/texts/jsonValues.ts'
import type { Exchange } from '../../exchange.ts'

/** The server at work on an uploaded file. */
export interface BackgroundJob {
  /** The number of its batch. */
  jobId: string
  jobTitle: string
  /** From 0 to 100. */
  percentage: number
  /** How many records it couldn't take. */
  errorRec: number
}

const numberIn = (value: unknown): number => Number.parseFloat(String(value ?? '')) || 0

export const readJob = (given: Readonly<Record<string, unknown>>): BackgroundJob => ({
  jobId: String(given.jobId ?? ''),
  jobTitle: String(given.jobTitle ?? ''),
  percentage: numberIn(given.percentage),
  errorRec: numberIn(given.errorRec),
})

/** Some servers send a list, in which other jobs may stand, too. */
export const backgroundJobStatus: Exchange<{ batch: string }, BackgroundJob[]> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/UploadStatusServlet',
  parameters: ({ batch }) => ({ action: 'GET_BACKGROUNDJOB_STATUS', BATCH_ID: batch }),
  read(text) {
    const rows = objectsIn([JSON.parse(text)].flat()).filter((row) => 'percentage' in row)
    if (!rows.length) throw new Error('No status of a job.')
    return rows.map(readJob)
  },
}

/** What the server has to say about the job's file. */
export const backgroundJobFile: Exchange<{ batch: string }, string> = {
  needs: 'proof',
  method: 'GET',
  path: '/vetra/UploadTemplateServlet',
  parameters: ({ batch }) => ({ action: 'DOWNLOAD_FILE', BATCH_ID: batch }),
  read: String,
  isLog: true,
}
