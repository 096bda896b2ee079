import { oneByOne } from '../../../kit/oneByOne.ts'
import { onPage } from '../../../kit/window.ts'
import { within } from '../../../kit/within.ts'
import { filmPath } from '../../../wire/documents/viewing.ts'
import {
  type CourseContents,
  courseContents,
  type Question,
  readCourseContents,
  saveAnswers,
  saveWatched,
  type Video,
} from '../../../wire/fieldForce/courses.ts'
import { askServer, changeAtServer, type HostAnswer, type HostChange } from '../../host/askServer.ts'
import { ownStore } from '../../host/ownStore.ts'
import { getHostURL } from '../../host/serverAddress.ts'
import { changeOwn, readOwn } from './ownCourses.ts'

type Download = (id: string, name: string, type: string, isPreview: boolean, done: (address: string | false) => void) => void

/** The address of a film on the phone, which fetches it if need be. */
const fetchFilm = ({ docId, docName, fileType }: Video): Promise<string | false> =>
  new Promise((done) => {
    const download = onPage<Download>('downloadFile')
    if (download) download(docId, docName, fileType, true, done)
    else done(false)
  })

const answerKey = (courseId: string, { quesId }: Question): string => `${courseId} ${quesId}`
const inTurn = oneByOne()
/** A film that lies on the phone is there at once. */
const patience = 5000

/** Courses on the server, with what their user has done meanwhile on this device. */
export const CourseApiService = {
  /** Without a network as it was seen last: films that lie on the phone can be watched then. */
  async getCourse(courseId: string, until: AbortSignal): Promise<HostAnswer<CourseContents>> {
    const name = `course ${courseId}`
    const store = ownStore()
    const answer = await askServer(courseContents, { courseId }, until)
    if (answer.kind === 'reply') void store.setReply(name, { text: JSON.stringify(answer.reply), at: Date.now() })
    const kept = answer.kind === 'failed' ? await store.getReply(name) : undefined
    if (answer.kind === 'failed' && !kept) return answer
    const course = answer.kind === 'reply' ? answer.reply : readCourseContents(JSON.parse(kept!.text))
    const { watched, answers } = readOwn()
    for (const video of course.videoList) video.watched = Math.max(video.watched, watched[courseId]?.[video.docId] ?? 0)
    for (const question of course.questionList) question.testData = answers[answerKey(courseId, question)] ?? question.testData
    return { kind: 'reply', reply: course }
  },

  /** Kept first, then sent, with all that couldn't be sent before. True once the server has it. */
  noteWatched(courseId: string, { docId, watched: position }: Video): Promise<boolean> {
    changeOwn(({ watched }) => ({ watched: { ...watched, [courseId]: { ...watched[courseId], [docId]: position } } }))
    return inTurn(async () => {
      const { watched } = readOwn()
      if (!Object.keys(watched).length) return true
      const answer = await changeAtServer(saveWatched, { watched }, 'harmless')
      if (answer.kind !== 'reply') return false
      // What was watched meanwhile goes with the next one.
      changeOwn((own) => ({ watched: JSON.stringify(own.watched) === JSON.stringify(watched) ? {} : own.watched }))
      return true
    })
  },

  noteAnswer(courseId: string, question: Question): void {
    changeOwn(({ answers }) => ({ answers: { ...answers, [answerKey(courseId, question)]: question.testData } }))
  },

  async sendAnswers(courseId: string, questionList: readonly Question[]): Promise<HostChange<void>> {
    const answer = await changeAtServer(saveAnswers, { courseId, questionList }, 'harmless')
    const sent = questionList.map((question) => answerKey(courseId, question))
    if (answer.kind === 'reply')
      changeOwn(({ answers }) => ({ answers: Object.fromEntries(Object.entries(answers).filter(([key]) => !sent.includes(key))) }))
    return answer
  },

  /** Only phones keep films. */
  mayDownload: (): boolean => getHostURL() !== '' && onPage('downloadFile') !== undefined,
  /** How many of them lie on this phone. */
  countDownloaded: (videos: readonly Video[]): number => videos.filter(({ docId }) => readOwn().films.includes(docId)).length,

  /** `arrived` hears of each one. False when some couldn't be had. */
  async downloadVideos(videos: readonly Video[], arrived: () => void, until: AbortSignal): Promise<boolean> {
    for (const video of videos) {
      const address = await fetchFilm(video)
      if (until.aborted) return true // the phone may be somebody else's by now
      if (!address) continue
      changeOwn(({ films }) => ({ films: [...new Set([...films, video.docId])] }))
      arrived()
    }
    return CourseApiService.countDownloaded(videos) === videos.length
  },

  /** Where players find a film: on the phone, else on the server. */
  async findFilm(video: Video): Promise<string> {
    const isHere = readOwn().films.includes(video.docId)
    const address = isHere && (await within(patience, fetchFilm(video)).catch(() => false as const))
    return address || filmPath(video.docId)
  },
}
