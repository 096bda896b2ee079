import { callPhone } from './bridge.ts'

/** Takes the index of the brands, as the server sends it. */
export const getIndexData = (index: string): Promise<unknown> => callPhone('PresentationPlayer', 'getIndexData', [index])
