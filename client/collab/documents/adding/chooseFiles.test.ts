/*
 * Checks that photos saved under one and the same name keep their own contents, and that an empty
 * one is reported as 'no room'.
 */
import { expect, test } from 'vitest'
import { phone } from '../../../../standin/phone/phone.ts'
import { openStartPage } from '../../../../tools/openStartPage.ts'
import { saveFile } from '../../../device/files/files.ts'
import { mainEdition as edition } from '../mainEdition/mainEdition.ts'
import { noSettings as settings } from '../readMetadata.ts'
import { chooseFiles } from './chooseFiles.ts'

test('a camera that writes all its pictures to the same place: each one stays as it was taken, and one without room is missed', async () => {
  openStartPage()
  let taken = 0
  phone.answers['Camera.takePicture'] = () => saveFile(new Blob([`picture ${++taken}`]), 'orel/camera', 'image.jpg')
  const take = () => chooseFiles({ edition, settings, isOffline: false }, 'camera', ['IMAGE'], document.createElement('input'))
  const pictures = [await take(), await take()].flat() as File[]
  // Read only after both were taken: files that merely pointed to the shared place would both say
  // 'picture 2' here.
  expect(await Promise.all(pictures.map((picture) => picture.text()))).toEqual(['picture 1', 'picture 2'])
  // A photo of no bytes plays the one that found no room.
  phone.answers['Camera.takePicture'] = () => saveFile(new Blob([]), 'orel/camera', 'image.jpg')
  expect(await take()).toBe('no room')
})
