/*
 * Drives a trial page for the plugins behind the global `zynpluginext`: each button makes a plugin
 * with sample data or calls one function of the namespace. `make` fills in the sample order, and
 * what comes of it goes to `show`, for a place in the page, or to `open`, for a popup. What
 * handlers and callbacks are told is written to a list of notices, the newest on top. The
 * namespace is looked up at each press.
 */
import type { pluginNamespace } from '../../bridges/pages/plugins/namespace.ts'

type Tell = (...said: unknown[]) => void
interface Namespace extends ReturnType<typeof pluginNamespace> {
  misc: ReturnType<typeof pluginNamespace>['misc'] & {
    getDocUsageLogDetailsWidget(ids: string[], hostUrl: string, callback: (error: unknown, element?: HTMLElement) => void): void
  }
  device: { file: Record<'fileExists' | 'downloadFile', (...given: unknown[]) => void> }
}

/** As any page script finds it. */
const plugins = (): Namespace => Reflect.get(globalThis, 'zynpluginext')
/**
 * The cast hides null, so the page must hold every id that is asked for here.
 */
const find = <Found extends HTMLElement>(id: string): Found => document.getElementById(id) as Found

const phone = find<HTMLInputElement>('phone')
phone.checked = false
phone.addEventListener('change', () => {
  // A module runs once and can't be unloaded, so clearing the box takes a fresh page.
  if (phone.checked) void import('../../standin/phone/phone.ts')
  else location.reload()
})

const write = (text: string): void => find('notices').prepend(Object.assign(document.createElement('li'), { textContent: text }))
/**
 * A string of 61 characters keeps its first 60 and gets an ellipsis; one of 60 stays whole.
 * `JSON.stringify` hands nested strings to `shorten`, too.
 */
const longest = 60
/** Addresses of pictures may hold the whole picture. */
const shorten = (_: string, value: unknown): unknown =>
  typeof value === 'string' && value.length > longest ? `${value.slice(0, longest)}…` : value
/**
 * Takes the name first, and gives back a callback for whatever arguments come. Errors are written
 * by their message, because `JSON.stringify` makes `{}` of a plain one.
 */
const note =
  (name: string): Tell =>
  (...said) =>
    write(`${name}: ${said.map((one) => (one instanceof Error ? one.message : JSON.stringify(one, shorten))).join(', ')}`)
function show(...elements: Element[]): void {
  find('place').replaceChildren(...elements)
  find('place').scrollIntoView({ block: 'center' })
}

const order = { OBJ_NAME: 'sales_order', REF_SERIES: 'S-ORD', REF_ID: 'SO-10000', USER_ID: 'DEMO', USER_NAME: 'Renée Martin' }

/** Makes a plugin, tells it what it is for, and hears it. */
function make<Name extends keyof Namespace['plugins']>(
  name: Name,
  values: Record<string, unknown>,
): InstanceType<Namespace['plugins'][Name]> {
  const { plugins: classes, metadata, enums } = plugins()
  const map = new metadata.PluginMetadata()
  // What the caller gives comes first, as pages have it.
  const all = { ...values, ...order, HOST_URL: '', IS_HOSTED_MODE: !phone.checked, ...values }
  // `values` is spread twice: the first time sets the order of the keys, the last makes its values
  // win. So `REF_ID: 'SO-09995'` goes in first and isn't replaced by `SO-10000`. Each key must be
  // a name in `enums.MetadataKey`, as the `!` checks nothing at run time.
  for (const [key, value] of Object.entries(all)) map.put(enums.MetadataKey[key]!, new metadata.MetadataValue(value))
  const plugin = new classes[name]()
  plugin.init(map)
  for (const type of ['DONE_HANDLER', 'FILE_ATTACH_HANDLER']) plugin.addHandler(note(type), enums.HandlerType[type])
  return plugin as InstanceType<Namespace['plugins'][Name]>
}

/** Over the page. */
const open = (form?: HTMLElement): void => new (plugins().clientwidgets.PopupPanel)(form!).show()
const strip = (layout: string, more = {}) => make('AttachmentsPlugin', { LAYOUT: layout, ...more })
const contents = [
  { ID: 'CARTON', NAME: 'IMG_2031.jpg' },
  { ID: 'PALLET', NAME: 'IMG_2032.jpg' },
]

/**
 * Outer keys become the legends of the boxes, inner ones the labels of the buttons. The calls are
 * wrapped in functions, so that building the page doesn't need `zynpluginext` yet.
 */
const asks: Record<string, Record<string, () => unknown>> = {
  AttachmentsPlugin: {
    'Documents to look at': () => show(strip('THUMBNAIL').getViewUI()!),
    'Documents to change': () => show(strip('THUMBNAIL').getEditUI()!),
    'List of documents': () => show(strip('FULLVIEW').getEditUI()!),
    'New documents': () => show(strip('THUMBNAIL').getAddUI()!),
    'The only film of an order': () => show(make('AttachmentsPlugin', { REF_ID: 'SO-09995' }).getViewUI()!),
  },
  ContentPlugin: {
    'Add a document': () => open(make('ContentPlugin', {}).getAddUI()),
    'Add a photo': () =>
      open(make('ContentPlugin', { CONTENT_TYPE: plugins().enums.ContentType.IMAGE, REFERENCE_DESCR: 'null' }).getAddUI()),
    'Look at all': () => open(make('ContentPlugin', {}).getViewUI()),
    'Profile image': () => open(make('ContentPlugin', { IS_PROFILE_IMAGE: true }).getAddUI()),
  },
  SharePlugin: {
    Share: () => open(make('SharePlugin', { POST_DESCR: 'Two cartons are damaged.', CONTENTS: contents }).getAddUI()),
    'Share, in a panel': () => {
      const panel = new (plugins().clientwidgets.PopupPanel)(true, true)
      panel.add(make('SharePlugin', { CONTENTS: contents }).getAddUI()!)
      panel.center()
    },
  },
  CommentsPlugin: { Comments: () => show(make('CommentsPlugin', {}).getAddUI()!) },
  UsagePlugin: { 'Who has seen the carton': () => open(make('UsagePlugin', { DOC_IDS: 'CARTON' }).getAddUI()) },
  misc: {
    getCachedImage: () => show(plugins().misc.getCachedImage('/vetra/resource/images/users/DEMO.png', 'DEMO', 'MenuImage')),
    requestImageArray: () =>
      plugins().misc.requestImageArray(
        { ...order, IS_HOSTED_MODE: !phone.checked },
        (images) => show(...images),
        note('requestImageArray'),
      ),
    previewSingleDocument: () =>
      plugins().misc.previewSingleDocument({ DOCUMENT_ID: 'CARTON', NAME: 'IMG_2031.jpg', IS_HOSTED_MODE: !phone.checked }),
    previewMultipleDocument: () => plugins().misc.previewMultipleDocument({ IS_HOSTED_MODE: !phone.checked, CONTENTS: contents }),
    // The callback gets the error first; when no element comes with it, the error is written as a
    // notice.
    getDocUsageLogDetailsWidget: () =>
      plugins().misc.getDocUsageLogDetailsWidget(['ROAST', 'PRICES', 'TOUR', 'CARTON'], '', (error, element) =>
        element ? show(element) : note('getDocUsageLogDetailsWidget')(error),
      ),
  },
  device: {
    downloadFile: () => plugins().device.file.downloadFile('CARTON', '', 'carton.jpg', note('downloadFile')),
    fileExists: () => plugins().device.file.fileExists('', 'carton.jpg', note('fileExists')),
  },
}

for (const [title, all] of Object.entries(asks)) {
  const box = document.createElement('fieldset')
  box.append(Object.assign(document.createElement('legend'), { textContent: title }))
  for (const [name, ask] of Object.entries(all))
    box.append(Object.assign(document.createElement('button'), { type: 'button', className: 'button', textContent: name, onclick: ask }))
  find('buttons').append(box)
}

Object.assign(globalThis, { onZynRIALoaded: () => write('onZynRIALoaded') })

/**
 * This comes last because the await holds up the rest of the module: the buttons are there before
 * the server answers.
 */
const answer = await fetch('/vetra/WebWXPDocumentHandlerServlet?ACTION=DOCUMENT_GET_DATA&OBJ_NAME=sales_order&REF_ID=SO-10000')
// The sign-in part shows only when the answer contains this text.
find('signIn').hidden = !(await answer.text()).includes('Session Expired')
