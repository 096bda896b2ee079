import { CompanyMistake, checkEntries, checkEntry, type Fields } from '../checkEntry.ts'

/** What users are asked, and what they have agreed on; companies/README.md says what each value means. */
export interface Surveys {
  surveys: OwnSurvey[]
  answered?: Answered[]
  agreed: Agreed[]
}

export interface OwnSurvey {
  code: string
  object: string
  template: string
  title?: string
  description?: string
  from: string
  until: string
  about?: About[]
  questions: Question[]
  count?: number
  remarks?: string
  assessees?: string[]
  refuse?: string
  warn?: string
  /** Its page comes as older servers send it. */
  isDocument?: boolean
}

/** How somebody was assessed in a period, question by question. */
interface Answered {
  template: string
  employee: string
  from: string
  until: string
  results: number[]
}

/** A field above the questions; with a `context` it says what the survey is about. */
export interface About {
  name: string
  label: string
  required?: boolean
  context?: number
  object?: string
  columns?: string[]
  pictured?: boolean
}

/** A heading, or a question with one of the ways to answer it. */
export interface Question {
  title?: string
  ask?: string
  scale?: number[]
  buttons?: string[]
  boxes?: string[]
  required?: boolean
  missing?: string
  info?: string
}

interface Agreed {
  code: string
  text: string
  employee: string
  from: string
  until: string
  isDone?: boolean
  refuse?: string
}

const survey: Fields<OwnSurvey> = {
  code: 'text',
  object: 'text',
  template: 'text',
  title: 'text?',
  description: 'text?',
  from: 'text',
  until: 'text',
  about: 'list?',
  questions: 'list',
  count: 'whole number?',
  remarks: 'text?',
  assessees: 'list of texts?',
  refuse: 'text?',
  warn: 'text?',
  isDocument: 'true or false?',
}
const answered: Fields<Answered> = { template: 'text', employee: 'text', from: 'text', until: 'text', results: 'list' }
const about: Fields<About> = {
  name: 'text',
  label: 'text',
  required: 'true or false?',
  context: 'whole number?',
  object: 'text?',
  columns: 'list of texts?',
  pictured: 'true or false?',
}
const question: Fields<Question> = {
  title: 'text?',
  ask: 'text?',
  scale: 'list?',
  buttons: 'list of texts?',
  boxes: 'list of texts?',
  required: 'true or false?',
  missing: 'text?',
  info: 'text?',
}
const agreed: Fields<Agreed> = {
  code: 'text',
  text: 'text',
  employee: 'text',
  from: 'text',
  until: 'text',
  isDone: 'true or false?',
  refuse: 'text?',
}

export function checkSurveys(given: unknown, objects: { code: string }[]): asserts given is Surveys {
  checkEntry<Surveys>('surveys', given, 'the file', { surveys: 'list', answered: 'list?', agreed: 'list' })
  checkEntries('surveys', given.surveys, survey)
  checkEntries('surveys', given.answered ?? [], answered)
  checkEntries('surveys', given.agreed, agreed)
  for (const { code, object, about: fields = [], questions } of given.surveys) {
    checkEntries('surveys', fields, about)
    checkEntries('surveys', questions, question)
    const named = [object, ...fields.flatMap((one) => one.object ?? [])]
    const lost = named.find((name) => !objects.some((one) => one.code === name))
    if (lost) throw new CompanyMistake(`surveys.json: "${code}" names "${lost}", which is no object.`)
  }
}
