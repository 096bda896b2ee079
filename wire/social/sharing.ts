import type { Change } from '../exchange.ts'
import { readYes } from '../yesOrNo.ts'
import { type Entity, writeEntity } from './people.ts'

interface Share {
  post: string
  message: string
  with: readonly Entity[]
  /** Who shares it. Nothing where only the server knows: then it is told no more than it needs. */
  author?: { owner: string; ownerName: string }
  date: string
  documents: readonly { id: string; name: string }[]
  description: string
  documentType: string
  /** Of the post, as its owner's page has handed them over. */
  attachments: string
  menu: string
}

/** Gives a post to others. With nobody to give it to, the server refuses. */
export const sharePost: Change<Share, void> = {
  needs: 'proof',
  changes: true,
  method: 'GET',
  path: '/vetra/SocialComponentActionServlet',
  body: 'where long',
  parameters: ({ post, message, with: picked, author, date, documents, description, documentType, attachments, menu }) => ({
    action: 'Share',
    postData: message,
    groupSet: `[${picked.map(writeEntity).join(', ')}]`,
    postId: post,
    postOwnerName: author?.ownerName ?? '',
    noOfAttachment: String(documents.length),
    DocIds: documents.map(({ id }) => id).join(','),
    attachments,
    Menu: menu,
    ...(author && {
      postOwner: author.owner,
      postDate: date,
      DocDescription: description,
      docTypeAttach: documentType,
      DocNames: `[${documents.map(({ name }) => name).join(', ')}]`,
    }),
  }),
  read: readYes,
}
