import { escapeMarkup } from '../../../kit/texts/fillTemplate.ts'
import type { SessionAnswers } from '../answers.ts'
import { recordsFor } from '../businessData.ts'
import { company } from '../readCompany.ts'
import { rememberedOf } from '../search/Remembered.ts'

export const userTags: SessionAnswers = {
  'WEBWXPRIARequestHandlerServlet GET_USER_TAG_DTL': ({ visitor }, session) => {
    const { tagged, tagNames } = rememberedOf(visitor, session)
    const rows = [...tagged].flatMap(([code, records]) => {
      const object = company.objects.find((one) => one.code === code)
      const nameOf = (tag: string): string => tagNames.get(code)?.get(tag) ?? object?.tags?.find(({ id }) => id === tag)?.text ?? tag
      return [...records].flatMap(([key, tags]) => {
        if (!object || !tags.length) return []
        const row = recordsFor(visitor, code).find(key) ?? {}
        const [, name = ''] = Object.values(row)
        const words = [`${object.title} ${key}`, name, tags.map(nameOf).join(', ')].map((text) => escapeMarkup(text))
        return `<span><strong>${words[0]}</strong><small>${words[1]}</small><small>${words[2]}</small></span>`
      })
    })
    return JSON.stringify(rows)
  },
}
