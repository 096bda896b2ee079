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
import { tellFailure } from '../../host/messages.ts'
import { type OwnStore, ownStore, presentOwner } from '../../host/ownStore.ts'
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

const replyName = (courseId: string): string => `course ${courseId}`

/** What has arrived at the server is done without a network, too. */
async function changeKept(store: OwnStore, courseId: string, change: (course: CourseContents) => void): Promise<void> {
  const kept = await store.getReply(replyName(courseId))
  if (!kept) return
  const course = readCourseContents(JSON.parse(kept.text))
  change(course)
  await store.setReply(replyName(courseId), { ...kept, text: JSON.stringify(course) })
}

/** Up to where somebody has watched, here or elsewhere. */
function watchOn(course: CourseContents, watched: Readonly<Record<string, number>> = {}): void {
  for (const video of course.videoList) video.watched = Math.max(video.watched, watched[video.docId] ?? 0)
}
/** A film that lies on the phone is there at once. */
const patience = 5000

/** Courses on the server, with what their user has done meanwhile on this device. */
export const CourseApiService = {
  /** Without a network as it was seen last: films that lie on the phone can be watched then. */
  async getCourse(courseId: string, until: AbortSignal): Promise<HostAnswer<CourseContents>> {
    const name = replyName(courseId)
    const store = ownStore()
    // What arrives at the server meanwhile needn't stand in its answer.
    const { watched, answers } = readOwn(store)
    const answer = await askServer(courseContents, { courseId }, until)
    const kept = answer.kind === 'failed' ? await store.getReply(name) : undefined
    if (answer.kind === 'failed' && !kept) return answer
    // The office may have withdrawn it. Who has no network knows that himself.
    if (answer.kind === 'failed' && navigator.onLine && !until.aborted) void tellFailure(answer)
    const course = answer.kind === 'reply' ? answer.reply : readCourseContents(JSON.parse(kept!.text))
    watchOn(course, watched[courseId])
    for (const question of course.questionList) question.testData = answers[answerKey(courseId, question)] ?? question.testData
    if (answer.kind === 'reply') void store.setReply(name, { text: JSON.stringify(course), at: Date.now() })
    return { kind: 'reply', reply: course }
  },

  /** Kept first, then sent, with all that couldn't be sent before. True once the server has it. */
  async noteWatched(courseId: string, { docId, watched: position }: Video): Promise<boolean> {
    changeOwn(({ watched }) => ({ watched: { ...watched, [courseId]: { ...watched[courseId], [docId]: position } } }))
    await CourseApiService.sendWatched()
    return !CourseApiService.unsent().includes(courseId)
  },

  /** The courses of which the server doesn't know yet what was watched here. */
  unsent: (): string[] => Object.keys(readOwn().watched),

  /** Course by course: one that the server doesn't have any more holds up no others. */
  sendWatched: (): Promise<void> =>
    inTurn(async () => {
      const [store, owner] = [ownStore(), presentOwner()]
      for (const [id, films] of Object.entries(readOwn(store).watched)) {
        if (owner !== presentOwner()) return // a colleague has seen nothing of it
        const answer = await changeAtServer(saveWatched, { watched: { [id]: films } }, 'harmless')
        if (answer.kind === 'refused') continue
        if (answer.kind !== 'reply') return
        await changeKept(store, id, (course) => watchOn(course, films))
        // What was watched meanwhile goes with the next one.
        const isLeft = ([course, now]: [string, object]): boolean => course !== id || JSON.stringify(now) !== JSON.stringify(films)
        changeOwn(({ watched }) => ({ watched: Object.fromEntries(Object.entries(watched).filter(isLeft)) }), store)
      }
    }),

  noteAnswer(courseId: string, question: Question): void {
    changeOwn(({ answers }) => ({ answers: { ...answers, [answerKey(courseId, question)]: question.testData } }))
  },

  async sendAnswers(courseId: string, questionList: readonly Question[]): Promise<HostChange<void>> {
    const store = ownStore()
    const sent = new Map(questionList.map((question) => [answerKey(courseId, question), question.testData]))
    const answer = await changeAtServer(saveAnswers, { courseId, questionList }, 'harmless')
    if (answer.kind !== 'reply') return answer
    await changeKept(store, courseId, (course) => {
      course.isAnswered = true
      for (const question of course.questionList) question.testData = sent.get(answerKey(courseId, question)) ?? question.testData
    })
    const isLeft = ([key, given]: [string, string]): boolean => sent.get(key) !== given
    changeOwn(({ answers }) => ({ answers: Object.fromEntries(Object.entries(answers).filter(isLeft)) }), store)
    return answer
  },

  /** Only phones keep films. */
  mayDownload: (): boolean => getHostURL() !== '' && onPage('downloadFile') !== undefined,
  /** How many of them lie on this phone. */
  countDownloaded: (videos: readonly Video[]): number => videos.filter(({ docId }) => readOwn().films.includes(docId)).length,

  /** They go on coming when their user leaves the course. `arrived` hears of each one. False when some couldn't be had. */
  async downloadVideos(videos: readonly Video[], arrived: () => void): Promise<boolean> {
    const owner = presentOwner()
    for (const video of videos) {
      const address = await fetchFilm(video)
      if (owner !== presentOwner()) return true // the phone is somebody else's by now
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
