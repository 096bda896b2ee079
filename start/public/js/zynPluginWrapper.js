// The documents of a record, for pages: those of the client itself, and those that it shows in frames. They find its plugins in the window around them.
;(() => {
  /** The page around this one may be another server's: then there is nothing to be had. */
  const pluginsOf = (page) => {
    try {
      return page.zynplugin
    } catch {
      return undefined
    }
  }

  function makePlugin(zynplugin, request) {
    if (!request) throw 'Given data is null.'
    const { enums, metadata, plugins } = zynplugin
    const values = {
      OBJ_NAME: request.OBJ_NAME,
      REF_SERIES: request.REF_SER,
      REF_ID: request.REF_ID,
      DOC_TYPE: request.DOC_TYPE,
      HOST_URL: request.HOST_URL,
      MIN_REQUIRED: request.MIN_REQUIRED || undefined,
      MAX_ALLOWED: request.MAX_ALLOWED || undefined,
      LAYOUT: request.LAYOUT === 'F' ? enums.Layout.FULLVIEW : enums.Layout.THUMBNAIL,
      THUMBNAIL_WIDTH: request.THUMBNAIL_WIDTH,
      THUMBNAIL_HEIGHT: request.THUMBNAIL_HEIGHT,
      IS_HOSTED_MODE: Boolean(request.IS_HOSTED_MODE),
      CONTENT_TYPE: Array.isArray(request.CONTENT_TYPE) ? request.CONTENT_TYPE : undefined,
    }
    const described = new metadata.PluginMetadata()
    for (const [key, value] of Object.entries(values))
      if (value !== undefined) described.put(enums.MetadataKey[key], new metadata.MetadataValue(value))
    const plugin = new plugins.AttachmentsPlugin()
    plugin.init(described)
    return plugin
  }

  /** A page in a frame has the looks of its own only. */
  function takeLook(page) {
    const isMeant = ({ selectorText = '' }) => /^:root|\.(documents?|pluginForm|thumbnailView|mark|icon)\b/.test(selectorText)
    const rules = [...page.document.styleSheets].flatMap((sheet) => [...sheet.cssRules]).filter(isMeant)
    const look = document.getElementById('documentsLook') ?? document.head.appendChild(document.createElement('style'))
    Object.assign(look, { id: 'documentsLook', textContent: rules.map(({ cssText }) => cssText).join('\n') })
  }

  function getAttachmentsPluginUI(request) {
    try {
      // The client itself may stand in a frame.
      const page = [window, window.parent, window.top].find(pluginsOf)
      if (!page) return undefined
      const { zynplugin } = page
      if (page !== window) takeLook(page)
      const plugin = makePlugin(zynplugin, request)
      const form = { A: plugin.getAddUI, E: plugin.getEditUI }[request.UI] ?? plugin.getViewUI
      const widget = new zynplugin.clientwidgets.Widget(form())
      widget.setWidth(request.MAX_WIDTH ?? '95%')
      return widget.getElement()
    } catch (error) {
      alert(`Exception in getAttachmentsPluginUI() : ${error?.message ?? error}`)
    }
  }

  function showAttachmentsPlugin(elementId, objName, refSer, refId) {
    try {
      if (!pluginsOf(window.parent)) return
      const isHosted = typeof window._getHostURL !== 'function'
      if (isHosted) window._getHostURL = () => ''
      const element = getAttachmentsPluginUI({
        OBJ_NAME: objName,
        REF_SER: refSer,
        REF_ID: refId,
        HOST_URL: window._getHostURL() || '',
        DOC_TYPE: '',
        UI: 'V',
        THUMBNAIL_WIDTH: '40px',
        THUMBNAIL_HEIGHT: '40px',
        MAX_WIDTH: '90%',
        IS_HOSTED_MODE: isHosted,
      })
      if (element) document.getElementById(elementId)?.replaceChildren(element)
    } catch (error) {
      alert(`Exception in showAttachmentsPlugin [${error?.message ?? error}]`)
    }
  }

  Object.assign(window, { getAttachmentsPluginUI, showAttachmentsPlugin })
})()
