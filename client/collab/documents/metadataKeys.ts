/** What the owner of a plugin can tell it. Pages read these names, in this order. */
export const metadataKeys = [
  ...(['OBJ_NAME', 'REF_SERIES', 'REF_ID', 'IS_HOSTED_MODE', 'HOST_URL', 'POST_ID', 'USER_ID', 'USER_NAME', 'DOC_TYPE'] as const),
  ...(['FILE_TYPE', 'CONTENT_TYPE', 'AUTO_OPEN', 'MIN_REQUIRED', 'MAX_ALLOWED', 'LAYOUT', 'MAX_WIDTH', 'THUMBNAIL_WIDTH'] as const),
  ...(['THUMBNAIL_HEIGHT', 'PLUGIN_MODE', 'SWIPE_NAVIGATION', 'ATTACHED', 'MAX_UPLOAD_IMAGE_MB', 'MULTIPLE_FILE_SELECTION'] as const),
  ...(['HIDE_GALLARY', 'IS_PROFILE_IMAGE', 'DISABLE_IMAGE_STRETCHING', 'COMMENTS_MAX_LEVELS', 'COMMENTS_INITIAL_LOAD'] as const),
  ...(['ENABLE_BTLE_ADVERTISING', 'ENABLE_IMAGE_CACHING', 'ENABLE_SINGLE_IMAGE', 'POST_DESCR', 'DOC_IDS', 'ATTACHMENTS'] as const),
  ...(['GROUP_ID', 'MY_SPACE', 'PASSWORD', 'VIEW_ONLY', 'DOC_LINK_OPT', 'DOC_TYPE_ATTACH_FILTER', 'ENTERPRISE', 'CONTENTS'] as const),
  ...(['ENABLE_DESCR_PNL_SHARE', 'DESCRIPTION_REQUIRED', 'REFERENCE_DESCR', 'AUTO_DOWNLOAD', 'DOC_PARAM', 'EXTRA_PARAMS'] as const),
  ...(['EXPIRY_DATE_REQUIRED', 'CACHE_OPT', 'REF_DESCR_PLACEHOLDER', 'IS_CLM'] as const),
] as const

export type MetadataKey = (typeof metadataKeys)[number]

/** What a plugin is told. Pages may put anything under a key, so each value is looked at before it is used. */
export type Metadata = { readonly [Key in MetadataKey]?: unknown }
