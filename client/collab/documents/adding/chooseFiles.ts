import { hasPhone } from '../../../../bridges/phone/bridge.ts'
import { multipleImageSelect, pickFiles, takePicture } from '../../../device/files/chooseFiles.ts'
import { type ContentType, filesOf } from '../contentTypes.ts'
import type { Served } from '../ZynPlugin.ts'

/** Where files come from. */
export type Source = 'camera' | 'gallery' | 'files'

const mostPictures = 5

/**
 * Files that the user has chosen or photographed; none when he has changed his mind. 'no room': the phone couldn't keep the photo that he
 * has taken. `input` is for pages without a phone around them.
 */
export async function chooseFiles(
  { edition, settings }: Served,
  source: Source,
  types: readonly ContentType[],
  input: HTMLInputElement,
): Promise<File[] | 'no room'> {
  const endings = types.includes('ANY_TYPE') ? [] : filesOf(edition, types).map((ending) => `.${ending.toLowerCase()}`)
  if (settings.isHosted || !hasPhone()) return chooseInPage(input, endings)
  if (source === 'camera') {
    const picture = await takePicture()
    return picture ? [picture] : 'no room'
  }
  if (source === 'gallery') return multipleImageSelect(mostPictures)
  return settings.choosesSeveral ? pickFiles() : chooseInPage(input, endings)
}

/** Browsers that don't tell of a change of mind leave this open; the next choice takes its place. */
const chooseInPage = (input: HTMLInputElement, endings: readonly string[]): Promise<File[]> =>
  new Promise((chosen) => {
    // Without this the same file couldn't be chosen twice in a row.
    input.value = ''
    input.accept = endings.join(',')
    input.onchange = () => chosen([...(input.files ?? [])])
    input.oncancel = () => chosen([])
    input.click()
  })

/** Page scripts know the form and its fields by these names. */
export function fileForm(choosesSeveral: boolean): { form: HTMLFormElement; input: HTMLInputElement } {
  const form = Object.assign(document.createElement('form'), { method: 'post', hidden: true })
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    name: 'File',
    title: 'Choose File',
    id: 'fileInput',
    multiple: choosesSeveral,
  })
  for (const name of ['validExt', 'selectedFileInfo']) input.setAttribute(name, '')
  const hidden = ['userFileName', 'userFileType'].map((name) => Object.assign(document.createElement('input'), { type: 'hidden', name }))
  form.append(input, ...hidden)
  return { form, input }
}
