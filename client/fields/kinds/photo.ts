import { html } from 'lit'
import { guard } from 'lit/directives/guard.js'
import { until } from 'lit/directives/until.js'
import camera from 'lucide-static/icons/camera.svg?raw'
import { busy } from '../../../kit/busy.ts'
import { icon } from '../../../kit/icon.ts'
import { logged } from '../../../kit/log.ts'
import type { Content } from '../../core/frame/WallToWallPanel.ts'
import { ZynAlert } from '../../core/frame/ZynAlert.ts'
import { attachCachingIds } from '../../device/caches/attachCachingIds.ts'
import { ContentCache } from '../../device/caches/ContentCache.ts'
import type { OpenRecord } from '../FieldContext.ts'
import type { FieldEntry } from '../FieldEntry.ts'
import type { FieldKind } from '../FieldKind.ts'
import { takePhoto } from '../takePhoto.ts'
import { text } from '../texts.ts'
import { drawFileBox } from './drawFileBox.ts'

/** A photo that is sent with the record. The value of the field is only the photo's name. */
export const photo: FieldKind = {
  name: 'photo',
  fits: ({ format }) => format === '[photo]',
  draw(field, state, entry) {
    const { record } = entry.context
    const { value } = state
    const picture = guard([value], () => (value && record ? until(drawTaken(value, record), null) : null))
    return drawFileBox(field, state, entry, { accept: 'image/*', invitation: text.takePhoto, take, picture })
  },
  // Its name says nothing to anybody.
  words: () => '',
  mark: (_, state, entry) => (entry.isLocked(state) || state.value ? null : icon(camera)),
}

async function take(file: File, entry: FieldEntry): Promise<void> {
  const { field, context } = entry
  const { record } = context
  if (!record) return
  const name = await logged('photo', 'take', () => busy(text.keepingPhoto, () => takePhoto(file, field.name, record)))
  if (name) entry.choose(name)
  else await ZynAlert.showAlert(text.photoNotKept)
}

/** The picture lies on the phone that took it; the server sends only its name. */
async function drawTaken(name: string, { object, editorId }: OpenRecord): Promise<Content> {
  const content = await logged('photo', 'draw', () => ContentCache.find(attachCachingIds(object, editorId), name))
  if (!content) return null
  const address = URL.createObjectURL(content)
  return html`<img src=${address} alt="" @load=${() => URL.revokeObjectURL(address)}>`
}
