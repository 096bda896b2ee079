/*
 * Plays uploads that are worked on in the background: the jobs are kept with the visitor, and a
 * question about the status of one moves it on.
 */
import type { BackgroundJob } from '../../../wire/figures/hosted/backgroundJobs.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import type { Visitor } from '../visitors.ts'

/** How far one goes between two questions. */
const step = 30

/**
 * The list is made at the first question and is then the visitor's own. Callers get that same
 * array, so a change to a job lasts.
 */
const jobsOf = (visitor: Visitor): BackgroundJob[] => {
  visitor.jobs ??= [
    { jobId: '2041', jobTitle: 'Price list, spring', percentage: 7.6, errorRec: 0 },
    { jobId: '2038', jobTitle: 'Customers of the fair', percentage: 100, errorRec: 3 },
    { jobId: '2035', jobTitle: 'Stock of Århus', percentage: 100, errorRec: 0 },
  ]
  return visitor.jobs
}

function moveOn({ visitor, values }: Asked): string {
  const job = jobsOf(visitor).find(({ jobId }) => jobId === values.BATCH_ID)
  // The first job goes from 7.6 to 37.6, 67.6 and 97.6, then stops at 100 with the fourth
  // question.
  if (job) job.percentage = Math.min(100, job.percentage + step)
  return JSON.stringify(job ?? {})
}

function sendFile({ visitor, values }: Asked): string {
  const job = jobsOf(visitor).find(({ jobId }) => jobId === values.BATCH_ID)
  if (!job) return 'There is no such file.'
  return job.errorRec
    ? `${job.jobTitle}\n\nLine 14: "Café Grünwald" is there already.\nLine 52: no country.\nLine 53: no country.`
    : `${job.jobTitle}\n\n1,204 lines, all taken.`
}

/** Files that the server works on after they were uploaded. */
export const jobs: SessionAnswers = {
  // Reading the list moves nothing on.
  BackgroundJobsServlet: ({ visitor }) => JSON.stringify(jobsOf(visitor)),
  'UploadStatusServlet GET_BACKGROUNDJOB_STATUS': moveOn,
  'UploadTemplateServlet DOWNLOAD_FILE': sendFile,
}
