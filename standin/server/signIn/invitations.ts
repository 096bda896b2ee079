/*
 * Lists, adds and changes invitations for one visitor. The list is copied from the company's data
 * at first use and kept on the visitor, so changes don't reach other visitors. A request with
 * content adds an invitation, one without content reads the list.
 */
import type { InviteUser } from '../../../wire/signIn/invitations.ts'
import { type Asked, done, type SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'

const listOf = ({ visitor }: Asked): InviteUser[] => {
  // The defaults come first in the spread, so a value from the company's data wins over the empty
  // text.
  visitor.invitations ??= company.invitations.sent.map(
    (one) => ({ mobileNo: '', entityCode: '', deptCode: '', grade: '', ...one }) as InviteUser,
  )
  return visitor.invitations
}

const readJson = ({ content }: Asked): Partial<InviteUser> => JSON.parse(new TextDecoder().decode(content))

function invite(asked: Asked): string {
  const given = readJson(asked)
  const list = listOf(asked)
  // An invitation with status C doesn't stand in the way of a new one to the same address.
  if (list.some(({ emailId, status }) => emailId === given.emailId && status !== 'C'))
    return errorReply.named('E', `${given.emailId} has been invited already.`)
  if (!/^\d{8,10}$/.test(given.mobileNo ?? '')) return errorReply.named('E', `"${given.mobileNo}" is no mobile number.`)
  // With three in the list the next code is INV-104, and a new entity for it becomes NINV-104.
  const code = `INV-${101 + list.length}`
  const entityCode = given.createEntity ? `N${code}` : (given.entityCode ?? '')
  // Code, entity and status stand after the spread, so they win over whatever was sent.
  const invitation = { ...given, code, entityCode, status: 'P' } as InviteUser
  list.unshift(invitation)
  return done
}

export const invitations: SessionAnswers = {
  'rest/userInvite': (asked) => (asked.content?.length ? invite(asked) : JSON.stringify(listOf(asked))),
  'rest/userInvite/'(asked) {
    const [code] = asked.names ?? []
    if (code === 'licences')
      return JSON.stringify(
        Object.entries(company.invitations.licences).map(([type, words]) => ({ User_Lic_Type: type, User_Lic_Descr: words })),
      )
    const invitation = listOf(asked).find((one) => one.code === code)
    if (!invitation || invitation.status === 'R') return errorReply.named('E', 'This invitation can’t be changed any more.')
    Object.assign(invitation, readJson(asked))
    return done
  },
}
