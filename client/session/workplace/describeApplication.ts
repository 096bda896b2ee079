import { checkNull } from '../../../kit/texts/checkNull.ts'
import { fillIn } from '../../../kit/texts/fillIn.ts'
import { readList } from '../../../kit/texts/lists.ts'
import { applicationDescription, connectionOption, displayLabels } from '../../../wire/signIn/applications.ts'
import { type Answer, ask } from '../../core/requests/ask.ts'
import { ZynStorage } from '../../core/storage/ZynStorage.ts'
import { noDescription, type StoredConnection } from '../connections/StoredConnection.ts'
import { text } from './texts.ts'

type Description = Pick<StoredConnection, 'curAppDesc' | 'appConnOpt' | 'curDescrLable'>

/** What the server says of an application; what it refuses to say is left open. */
export async function describeApplication(application: string): Promise<Answer<Description>> {
  const manner = { sender: 'newcomer', busy: text.loadingApplication } as const
  // All at once: they don't build on each other, and on a slow line every way there and back is felt.
  const answers = await Promise.all([
    ask(applicationDescription, { application }, manner),
    ask(connectionOption, { application }, manner),
    ask(displayLabels, {}, manner),
  ])
  for (const [index, answer] of answers.entries()) {
    if (answer.kind === 'reply' || answer.kind === 'refused') continue
    const sentence = index === 2 ? text.labelsNotSent : text.descriptionNotSent
    return 'message' in answer ? { ...answer, message: fillIn(sentence, answer.message) } : answer
  }
  const [description, option, labels] = answers.map((answer) => (answer.kind === 'reply' ? checkNull(answer.reply).trim() : ''))
  if (labels) await ZynStorage.setItem('DESCDETAILS', labels)
  return {
    kind: 'reply',
    stored: false,
    reply: {
      curAppDesc: description || noDescription,
      appConnOpt: option || '0',
      curDescrLable: readList(labels)[1] ?? nameFor(application, description),
    },
  }
}

/** As the tiles of stored connections call it. */
export function nameFor(application: string, description = ''): string {
  const known = description || (application === 'SFA' ? 'Sales Force Automation' : '')
  return known ? `${application} [${known}]` : application
}
