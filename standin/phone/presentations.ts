import { onPage } from '../../kit/window.ts'
import type { PresentationFlow } from '../../wire/fieldForce/presentations.ts'
import { ask } from './ask.ts'

/** The player asks for the index of all brands, and shows what it would play. */
export function playPresentation(flow: string): Promise<string> {
  const { PRES_FLOW, INDEX } = JSON.parse(flow || '{}') as PresentationFlow
  onPage<(refresh: boolean) => void>(INDEX.FUNCTION_NAME)?.(false)
  const shown = PRES_FLOW.BRANDS.flatMap(({ DESCRIPTION, DOCS }) =>
    DOCS.map(({ ORDER, DOC_NAME, PAGE_INFO }) => `${ORDER}. ${DESCRIPTION}: ${DOC_NAME} ${PAGE_INFO}`.trim()),
  )
  return ask('Presentation', shown.join(', '), { Close: 'closed' })
}
