import { errorText } from '../../kit/log.ts'
import { send } from '../../kit/requests/transport.ts'

/** JSON files that lie among the files of the components. */
export const AssetJsonService = {
  /** Throws where there is no such file, or it is something else. */
  async getJsonData(fileName: string): Promise<unknown> {
    const { status, text } = await send({ method: 'GET', url: `hostplugin/assets/${encodeURIComponent(fileName)}.json` })
    if (status !== 200) throw new Error(AssetJsonService.handleError({ status, error: text }))
    return JSON.parse(text) || {}
  },
  /** "404 - Not Found x" */
  handleError(failure: unknown): string {
    if (!(failure instanceof Object) || !('status' in failure)) return errorText(failure)
    const { status, statusText = '', error } = failure as { status: unknown; statusText?: string; error?: unknown }
    return `${status} - ${statusText} ${error ?? JSON.stringify(failure)}`
  },
}
