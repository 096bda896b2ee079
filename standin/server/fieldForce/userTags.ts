/*
 * Lists the records that a user has tagged as ready markup, one entry per record with its title,
 * name and tags; objects the company does not have and records without tags are left out.
 */
import { escapeMarkup } from '../../../kit/texts/fillTemplate.ts'
import { writeListJson } from '../../../wire/jsonReply.ts'
import type { SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import { company } from '../readCompany.ts'
import { rememberedOf } from '../search/Remembered.ts'

export const userTags: SessionAnswers = {
  'WEBWXPRIARequestHandlerServlet GET_USER_TAG_DTL': ({ visitor }, session) => {
    const { tagged, tagNames } = rememberedOf(visitor, session)
    const rows = [...tagged].flatMap(([code, records]) => {
      const object = company.objects.find((one) => one.code === code)
      // A name the user's own state knows wins over the company's; a tag that neither knows shows
      // its id.
      const nameOf = (tag: string): string => tagNames.get(code)?.get(tag) ?? object?.tags?.find(({ id }) => id === tag)?.text ?? tag
      return [...records].flatMap(([key, tags]) => {
        if (!object || !tags.length) return []
        // Clients end a key with a colon.
        const id = key.replace(/:$/, '')
        // The name is the second value of the record, so the order of its columns matters. A
        // record that is not found gets an empty name.
        const [, name = ''] = Object.values(recordsFor(visitor, code).find(id) ?? {})
        const words = [`${object.title} ${id}`, name, tags.map(nameOf).join(', ')].map((text) => escapeMarkup(text))
        return `<span><strong>${words[0]}</strong><small>${words[1]}</small><small>${words[2]}</small></span>`
      })
    })
    return writeListJson(rows)
  },
}
