import { writeListJson } from '../../../wire/jsonReply.ts'
import type { Asked, SessionAnswers } from '../answers.ts'
import { company } from '../readCompany.ts'
import type { Session } from '../visitors.ts'

const { emptyFor = [], lookOnly = [] } = company.fieldForce

/** Some users find nothing at all. */
export const hasSome = ({ user }: Session): boolean => !emptyFor.includes(user.code)
/** "*" is all of "A" add, "E" edit and "D" deactivate. */
export const rightsOf = ({ user }: Session): string => (lookOnly.includes(user.code) ? '' : '*')

type Answer = (asked: Asked, session: Session, told: never) => unknown

/** The answers of one servlet, by their actions. What clients tell it and what it answers is JSON; a text is an error's, as it is. */
export const fieldForceServlet = (servlet: string, answers: Record<string, Answer>): SessionAnswers =>
  Object.fromEntries(
    Object.entries(answers).map(([action, answer]) => [
      `${servlet} ${action}`,
      (asked: Asked, session: Session): string => {
        const reply = answer(asked, session, JSON.parse(asked.values.DATA ?? '{}') as never)
        if (typeof reply === 'string') return reply
        return Array.isArray(reply) ? writeListJson(reply) : JSON.stringify(reply)
      },
    ]),
  )
