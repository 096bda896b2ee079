import type { Exchange } from '../exchange.ts'
import { type Entity, writeEntity } from './people.ts'

export interface Share {
  post: string
  message: string
  with: readonly Entity[]
  owner: string
  ownerName: string
  date: string
  documents: readonly { id: string; name: string }[]
  description: string
  documentType: string
  /** Of the post, as its owner's page has handed them over. */
  attachments: string
  menu: string
}

/** Gives a post to others. With nobody to give it to, the server refuses. */
export const sharePost: Exchange<Share, string> = {
  method: 'GET',
  path: '/vetra/SocialComponentActionServlet',
  body: 'where long',
  parameters: ({ post, message, with: picked, owner, ownerName, date, documents, description, documentType, attachments, menu }) => ({
    ...{ action: 'Share', postData: message, groupSet: `[${picked.map(writeEntity).join(', ')}]`, postId: post },
    ...{ postOwnerName: ownerName, postOwner: owner, postDate: date, noOfAttachment: String(documents.length) },
    ...{
      DocIds: documents.map(({ id }) => id).join(','),
      DocDescription: description,
      DocNames: `[${documents.map(({ name }) => name).join(', ')}]`,
    },
    ...{ docTypeAttach: documentType, attachments, Menu: menu },
  }),
  read: (text) => text,
}
