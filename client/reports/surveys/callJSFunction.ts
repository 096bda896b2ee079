import { onPage } from '../../../kit/window.ts'
import { ZynAlert } from '../../core/frame/popups/ZynAlert.ts'

type Call = (...given: string[]) => unknown

/** What an object's own script may have; where it has none, the answers of the survey serve. */
const instead: Record<string, string> = {
  buildSurveySummaryXmlString: 'buildSurveyXmlString',
  buildSurveyXmlStringData: 'buildEnteredXmlString',
}

function call(name: string, ...given: string[]): string {
  const found = onPage<Call>(name) ?? onPage<Call>(instead[name] ?? '')
  const answer = found?.(...given)
  return answer === undefined || answer === null ? '' : String(answer)
}

const quiet = (name: string) => (): string => {
  call(name)
  return ''
}

const operations: Record<string, () => string> = {
  nextSection: quiet('nextSection'),
  saveSection: quiet('saveSection'),
  disabledAllSection: quiet('disabledAllSection'),
  getObservDataXML: () => call('getObservDataXML'),
  surveyData: () => call('loadSurveyData'),
  getSurveyDataXML: () => call('buildSurveyXmlString', '3', 'A'),
  getSummarySurveyDataXML: () => call('buildSurveySummaryXmlString', '3', 'A'),
  getFormDataXML: () => call('buildSurveyXmlStringData', '3', 'A'),
}

const separator = '~SEP~'
const withArguments: Record<string, Call> = {
  evalQuantity: (id = '') => void call('evalQuantity', id),
  isValidDate: (first = '', second = '', third = '') => call('isValidDate', first, second, third),
  postSaveDataXML: (xml = '') => call('postSaveDataXML', xml),
}

/** Has the page do something that it is asked for by a fixed word, and gives back what it says. Arguments follow the word, each after "~SEP~". */
export function callJSFunction(name: string): string {
  if (Object.hasOwn(operations, name)) return operations[name]!()
  const [word = '', ...given] = name.split(separator)
  if (given.length) return Object.hasOwn(withArguments, word) ? String(withArguments[word]!(...given) ?? '') : ''
  void ZynAlert.showAlert(`function ${name} is undefined!!!`)
  return ''
}
