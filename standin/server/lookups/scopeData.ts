import type { SessionAnswers } from '../answers.ts'
import { errorReply } from '../errors.ts'
import { company } from '../readCompany.ts'
import { writeList } from './dataModels.ts'

/** What can be chosen in columns whose layout only names a file: each user has his own. */
export const scopeData: SessionAnswers = {
  'resource/HeaderDataFiles/SCOPE_DATA/': ({ names: [, file = ''] = [] }) => {
    const columns = company.objects.flatMap(({ forms }) => forms.flatMap(({ columns }) => columns))
    const options = columns.find(({ source }) => source && `${source}.json` === file)?.options
    return options ? writeList(options) : errorReply.named('E', `There is no file "${file}".`)
  },
}
