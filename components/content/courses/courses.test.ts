import { afterEach, expect, test, vi } from 'vitest'
import { enter, letFail, startAfresh } from '../../../standin/server/instructions.ts'
import { type CourseContents, courseContents, type Question, readCourses, type Video } from '../../../wire/fieldForce/courses.ts'
import { askServer } from '../../host/askServer.ts'
import { placeStore } from '../../host/ownStore.ts'
import { CourseApiService } from './CourseApiService.ts'
import { CourseContentComponent } from './CourseContentComponent.ts'
import { CourseLibraryComponent } from './CourseLibraryComponent.ts'
import { CourseQuestionContentsComponent } from './CourseQuestionContentsComponent.ts'
import { isComplete } from './courseProgress.ts'

const until = new AbortController().signal
// What one test leaves waiting in localStorage would otherwise be sent by the library of the next.
afterEach(async () => {
  localStorage.clear()
  await startAfresh()
})

/**
 * The percentages rise by 50 from 0, so the first three cards have 0, 50 and 100: one for each
 * wording.
 */
const rows = (count: number, group: string): object[] =>
  Array.from({ length: count }, (_, place) => ({
    courseId: `${group}${place}`,
    courseName: `Course ${group}${place}`,
    group,
    fullVideoAccesPos: place * 50,
  }))

async function draw(data: object[]): Promise<{ library: CourseLibraryComponent; texts(selector: string): string[] }> {
  // The data is set before the element enters the document, so the first render has it already.
  const library = Object.assign(new CourseLibraryComponent(), { courseLibData: { data } })
  document.body.replaceChildren(library)
  await library.updateComplete
  return {
    library,
    // The pattern also takes the unbreakable space before the percent sign, which is why the tests
    // can expect a plain one.
    texts: (selector) => [...library.querySelectorAll(selector)].map((one) => one.textContent!.replace(/\s+/g, ' ').trim()),
  }
}

test('a group shows six courses until somebody wants to see all; words say how far each is', async () => {
  const { library, texts } = await draw([...rows(7, 'O'), ...rows(6, 'C')])
  const cards = (): number => library.querySelectorAll('.content-card').length
  // Six of the seven open courses and all six of the others make 12. Exactly six is no more than
  // fits, so the second heading has no link.
  expect([cards(), texts('.list-head')]).toEqual([12, ['Open Courses See all (7)', 'Continue Courses']])
  expect(texts('.content-card small').slice(0, 3)).toEqual(['Not begun yet', '50 % watched', 'Completed'])
  for (const [words, count] of [
    ['See Less', 13],
    ['See all (7)', 12],
  ] as const) {
    // Looked up again in each round, as the link may be drawn anew after a click. Opening the
    // first group gives 7 + 6 = 13 cards, closing it 12 again.
    library.querySelector<HTMLElement>('.list-head button')!.click()
    await library.updateComplete
    expect([cards(), texts('.list-head button')]).toEqual([count, [words]])
  }
})

test('who has no courses of his own is told so, above those for everybody', async () => {
  const { texts } = await draw(rows(1, 'T'))
  expect([texts('.empty strong'), texts('.list-head')]).toEqual([['No courses for you yet'], ['Trending Courses']])
})

test('several answers are kept in the order of the ticks; none is NA', async () => {
  // The third text has quotes and brackets of its own, which must not be mistaken for those of the
  // JSON around it.
  const question: Question = {
    quesId: '1',
    question: 'Which?',
    answType: '1',
    testData: 'NA',
    answMetadata: ['one', 'two', '"three" [3]'].map((ANSW_TEXT) => ({ ANSW_TEXT })),
  }
  const contents = Object.assign(new CourseQuestionContentsComponent(), { currentQuestion: question })
  document.body.replaceChildren(contents)
  await expect.poll(() => contents.querySelectorAll('input')).toHaveLength(3)
  const boxes = [...contents.querySelectorAll('input')]
  expect(boxes.some(({ checked }) => checked)).toBe(false)
  // Ticks the third and the first box, then unticks them in the same order. testData is read right
  // after each click, so it has to be set without waiting for a render.
  const told = [2, 0, 2, 0].map((place) => {
    boxes[place]!.click()
    return question.testData
  })
  expect(told).toEqual(['["\\"three\\" [3]"]', '["\\"three\\" [3]","one"]', '["one"]', 'NA'])
})

test('a course whose films count as all of it is complete once its questions are answered', async () => {
  const question: Question = { quesId: '1', question: 'Which?', answType: '0', testData: '', answMetadata: [{ ANSW_TEXT: 'one' }] }
  const [selectedCourse] = readCourses([{ courseId: 'COFFEE', fullVideoAccesPos: 100 }])
  // No films count as all films seen, so the way to the questions is open from the start. As
  // isAnswered is false, the course doesn't begin as complete in spite of its 100, and the event
  // is still due.
  const contents: CourseContents = { videoList: [], categoryDesc: '', questionList: [question], isAnswered: false }
  const course = Object.assign(new CourseContentComponent(), { selectedCourse, contents })
  const completed = vi.fn()
  course.addEventListener('onCourseComplete', completed)
  document.body.replaceChildren(course)
  await course.updateComplete
  course.querySelector<HTMLElement>('nav button')!.click()
  await course.updateComplete
  // Stands for answers that have arrived; the questions themselves aren't gone through here.
  course.querySelector('course-questions')!.dispatchEvent(new CustomEvent('onAnswered'))
  expect(completed).toHaveBeenCalledOnce()
})

test('what is still played while the next film is looked for counts at once, and for the film that it is', async () => {
  await enter('DEMO')
  const [selectedCourse] = readCourses([{ courseId: 'COFFEE' }])
  const film = (docId: string, total: number): Video => ({
    docId,
    docName: docId,
    fileType: 'mp4',
    imagePath: '',
    time: { total },
    watched: 0,
  })
  const contents: CourseContents = {
    videoList: [film('ROAST-6', 900_000), film('ROAST-7', 60_000)],
    categoryDesc: '',
    questionList: [],
    isAnswered: false,
  }
  const course = Object.assign(new CourseContentComponent(), { selectedCourse, contents })
  document.body.replaceChildren(course)
  await expect.poll(() => course.querySelector('video')).toBeTruthy()
  // Replaced once the first film is in the player, so the calls counted are those from here on.
  // The false keeps completion out of it.
  const noted = vi.spyOn(CourseApiService, 'noteWatched').mockResolvedValue(false)
  // A promise that stays open holds the change of films halfway: the second is the current item,
  // the first is still in the player.
  vi.spyOn(CourseApiService, 'findFilm').mockReturnValue(new Promise(() => {}))
  course.querySelectorAll<HTMLElement>('video-playlist .row')[1]!.click()
  const player = course.querySelector('video')!
  // 600 seconds are 600,000 ms, far beyond the 10,000 after which a timeupdate is noted without a
  // pause.
  Object.defineProperty(player, 'currentTime', { value: 600 })
  // The phone may go off before anybody pauses the film.
  player.dispatchEvent(new Event('timeupdate'))
  vi.restoreAllMocks()
  // The time belongs to the film in the player, not to the one selected; the second stays at 0.
  expect(contents.videoList.map(({ watched }) => watched)).toEqual([600_000, 0])
  expect(noted.mock.calls).toEqual([['COFFEE', contents.videoList[0]]])
})

test('the cards say how far a course is as soon as its user is back from it', async () => {
  await enter('DEMO')
  const { library } = await draw([{ courseId: 'WINE', courseName: 'Wine' }])
  const refreshed = vi.fn()
  library.addEventListener('onRefreshCourseData', refreshed)
  library.querySelector<HTMLElement>('.content-card button')!.click()
  await expect.poll(() => library.querySelector('video')).toBeTruthy()
  const player = library.querySelector('video')!
  // 6,000 ms are less than the step of 10,000, so timeupdate raises the position and it is the
  // pause that has it noted.
  Object.defineProperty(player, 'currentTime', { value: 6 })
  for (const event of ['timeupdate', 'pause']) player.dispatchEvent(new Event(event))
  library.querySelector<HTMLElement>('header button')!.click()
  // The refresh comes after the open course has left the document and its sending is done, hence
  // the polling.
  await expect.poll(() => refreshed.mock.calls.length).toBe(1)
  library.remove()
})

test('films are fetched one by one; one that comes when a colleague has the phone isn’t noted for him', async () => {
  const videos = ['one', 'two', 'three'].map((docId) => ({ docId }) as Video)
  let user = 'DEMO'
  vi.stubGlobal('ownName', () => user)
  // Answers at once: "two" fails, and the phone changes hands just before "three" is reported as
  // fetched.
  vi.stubGlobal('downloadFile', (id: string, _: string, __: string, ___: boolean, done: (address: string | false) => void) => {
    if (id === 'three') user = 'ANNA'
    done(id !== 'two' && `file:${id}`)
  })
  // One failed film makes the whole answer false, though "one" has come.
  expect(await CourseApiService.downloadVideos(videos.slice(0, 2), () => {})).toBe(false)
  await CourseApiService.downloadVideos(videos, () => {})
  const counts = ['ANNA', 'DEMO'].map((one) => {
    user = one
    return CourseApiService.countDownloaded(videos)
  })
  // ANNA has none, although "three" came in her time, and DEMO has "one" alone: "two" failed, and
  // "three" isn't credited to him either.
  expect(counts).toEqual([0, 1])
  vi.unstubAllGlobals()
})

test('films that were seen without a network arrive as soon as there is one, though nobody plays them again and another course is gone', async () => {
  await enter('DEMO')
  // Asks the server directly, past CourseApiService, which would mix in what the device knows.
  const seen = async (): Promise<number[]> => {
    const answer = await askServer(courseContents, { courseId: 'WINE' })
    return answer.kind === 'reply' ? answer.reply.videoList.map(({ watched }) => watched) : []
  }
  const { library } = await draw(rows(1, 'C'))
  const refreshed = vi.fn()
  library.addEventListener('onRefreshCourseData', refreshed)
  const outage = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'))
  // GONE is noted first and refused later, so the test also shows that a refusal doesn't hold up
  // the course behind it.
  for (const course of ['GONE', 'WINE']) await CourseApiService.noteWatched(course, { docId: 'ROAST-6', watched: 12_000 } as Video)
  outage.mockRestore()
  const send = globalThis.fetch
  const server = vi.spyOn(globalThis, 'fetch').mockImplementation(async (address, request) => {
    const isRefused = String(request?.body).includes('GONE')
    return isRefused ? new Response('{"EXCEPTION":"There is no such course any more."}') : send(address, request)
  })
  expect(await seen()).toEqual([0])
  // A course that is opened at that moment comes as it was before.
  await letFail({ what: 'late', ms: 500, action: 'GET_COURSE' })
  // Forgets the calls so far but keeps the implementation; the next call counted is that of the
  // opening.
  server.mockClear()
  const opening = CourseApiService.getCourse('WINE', until)
  // The request for the course has to be on its way before the online event sets off the sending,
  // or the two wouldn't overlap.
  await expect.poll(() => server.mock.calls.length).toBe(1)
  dispatchEvent(new Event('online'))
  // The opened course has the 12,000 of the device, though its request left before they were sent.
  expect(await opening).toMatchObject({ reply: { videoList: [{ watched: 12_000 }] } })
  await expect.poll(seen).toEqual([12_000])
  // One course fewer is waiting than before, which is what makes the library ask for new data.
  await expect.poll(() => refreshed.mock.calls.length).toBe(1)
  server.mockRestore()
  library.remove()
})

test('films that one has seen aren’t sent for the colleague who has the phone by then', async () => {
  await enter('DEMO')
  const outage = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'))
  for (const course of ['COFFEE', 'WINE']) await CourseApiService.noteWatched(course, { docId: 'ROAST-6', watched: 12_000 } as Video)
  outage.mockRestore()
  // The user changes while the first of two courses is being answered. A second request would go
  // on to the real fetch and be counted as well.
  const server = vi.spyOn(globalThis, 'fetch').mockImplementationOnce(async () => {
    vi.stubGlobal('ownName', () => 'ANNA')
    return new Response('true')
  })
  await CourseApiService.sendWatched()
  expect(server).toHaveBeenCalledOnce()
  vi.unstubAllGlobals()
  server.mockRestore()
})

test('a course that the phone has opens all the same, and its user reads what the server has against it', async () => {
  await enter('DEMO')
  const { library } = await draw([{ courseId: 'WINE', courseName: 'Wine' }])
  // Waits for the open course and not for the request, since it has to appear when the server
  // refuses too.
  const open = async (): Promise<void> => {
    library.querySelector<HTMLElement>('.content-card button')!.click()
    await expect.poll(() => library.querySelector('course-content')).toBeTruthy()
  }
  await open()
  library.querySelector<HTMLElement>('header button')!.click()
  await expect.poll(() => library.querySelector('course-content')).toBe(null)
  // Ordered after the first opening, which has left the course on the phone.
  await letFail({ what: 'error', message: 'There is no such course any more.', action: 'GET_COURSE' })
  await open()
  const message = document.querySelector('[role=alertdialog]')
  expect(message?.textContent).toContain('no such course')
  // The message is closed by its button, so that it doesn't stand in the document of the next
  // test.
  message!.querySelector('button')!.click()
  library.remove()
})

test('a course that was opened once opens without a network, however many figures its user has looked at since', async () => {
  await enter('DEMO')
  // Both names are fixed, so the course and the figures are kept for the same user and place.
  for (const name of ['ownName', 'ownPlace']) vi.stubGlobal(name, () => 'DEMO')
  expect((await CourseApiService.getCourse('WINE', until)).kind).toBe('reply')
  const figures = placeStore()
  // Many other replies are stored after the course, and none of them may push it out.
  for (let count = 0; count < 25; count++) await figures.setReply(`Sales?${count}`, { text: '[]', at: Date.now() })
  const outage = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'))
  const alone = await CourseApiService.getCourse('WINE', until)
  outage.mockRestore()
  vi.unstubAllGlobals()
  expect(alone.kind).toBe('reply')
})

test('what was watched and answered without a network arrives later, and counts here at once; then the course is complete', async () => {
  await enter('DEMO')
  const open = async (): Promise<CourseContents> => {
    const answer = await CourseApiService.getCourse('COFFEE', until)
    if (answer.kind === 'failed') throw new Error(answer.message)
    return answer.reply
  }
  const [film, other] = (await open()).videoList
  const outage = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'))
  // A copy is noted and the film itself stays as it was; the 12,000 found below therefore come
  // from what the service keeps.
  expect(await CourseApiService.noteWatched('COFFEE', { ...film!, watched: 12_000 })).toBe(false)
  const offline = await open()
  CourseApiService.noteAnswer('COFFEE', { ...offline.questionList[0]!, testData: '["A bag with a valve"]' })
  // Without a network nobody can say whether the answers arrived, which is another kind than a
  // refusal.
  expect((await CourseApiService.sendAnswers('COFFEE', offline.questionList)).kind).toBe('unknown')
  expect([offline.videoList[0]!.watched, (await open()).questionList[0]!.testData]).toEqual([12_000, '["A bag with a valve"]'])
  outage.mockRestore()

  await letFail({ what: 'status 500', action: 'SAVE_WATCHED' })
  // The ordered failure hits one request: the first attempt isn't saved, the same call right after
  // it is.
  expect(await CourseApiService.noteWatched('COFFEE', other!)).toBe(false)
  expect(await CourseApiService.noteWatched('COFFEE', other!)).toBe(true)
  const { questionList, ...before } = await open()
  // Nothing more is watched after this, and the course is complete in the end: what is missing
  // here are the answers.
  expect(isComplete({ ...before, questionList })).toBe(false)
  await letFail({ what: 'text', message: '{"EXCEPTION":"Closed for today"}', action: 'SAVE_ANSWERS' })
  // An EXCEPTION in the reply counts as a refusal, with its text as the message, and the answers
  // stay on the device for another attempt.
  expect(await CourseApiService.sendAnswers('COFFEE', questionList)).toMatchObject({ kind: 'refused', message: 'Closed for today' })
  expect((await open()).questionList[0]!.testData).toBe('["A bag with a valve"]')
  expect((await CourseApiService.sendAnswers('COFFEE', questionList)).kind).toBe('reply')
  // Clears what was waiting, so the answers seen below can't come from there.
  localStorage.clear()
  const again = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'))
  const alone = await open()
  again.mockRestore()
  const after = await open()
  expect([isComplete(after), after.questionList[0]!.testData]).toEqual([true, '["A bag with a valve"]'])
  // The course as it opens offline equals the one the server gives: the phone's own copy has taken
  // in the films and answers that were accepted.
  expect(alone).toEqual(after)
})
