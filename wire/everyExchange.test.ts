import { expect, test } from 'vitest'
import { uploadFieldFile } from './documents/uploadFieldFile.ts'
import type { AnyExchange } from './exchange.ts'
import { readEnd } from './readEnd.ts'
import { feedFile } from './records/feedRows.ts'
import { login, readDeviceCheck, readLoginReply } from './signIn/login.ts'
import { readVerifiedCode } from './signIn/oneTimeCode.ts'
import { oneCircle } from './social/circles.ts'

/** What may come in the place of an answer. */
const others = {
  sentence: 'Stocktaking until 14:00',
  nothing: '',
  null: 'null',
  zero: '0',
  error: '<Error>Database is down</Error>',
  page: '<h1>Please sign in</h1>',
  exception: '{"EXCEPTION":"Locked"}',
  jsonError: '{"error":"Locked"}',
  noSuccess: '{"success":false}',
  failure: '{"status":"failure"}',
}
type Other = keyof typeof others

interface Line {
  /** What the server says where it does as it is asked. */
  yes: string
  /** What it says where there is nothing. In place of an empty text "null" may come, too. */
  none?: string
  /** Any answer but a no will do. */
  any?: true
  /** The reason, and behind it what else is an answer here. */
  but?: readonly [why: string, ...Other[]]
}

/** Changes to which no answer is prescribed take any yes. */
const aYes: Line = { yes: 'true' }
/** The client goes on after any answer but a no. */
const anyAnswer: Line = { yes: others.sentence, any: true }
/** The same where saying nothing is a no. */
const anyWord: Line = { yes: 'SUCCESS', any: true }
const sheet = '<xsl:stylesheet xmlns:xsl="http://www.w3.org/1999/XSL/Transform"/>'
const rows = '<Root><Detail1 domID="1"><qty>5</qty></Detail1></Root>'
const lookup: Line = { yes: '<row code="A"/>', none: '' }
const booked: Line = { yes: '<prv_tran_id>7</prv_tran_id>' }
const contents = '<DOC_INFO_LIST><DOC_INFO DOC_ID="1"/></DOC_INFO_LIST>'

/** What the server says to each exchange, folder by folder. */
const exchanges: Record<string, Record<string, Line>> = {
  '.': {
    storeGeofenceRecords: anyAnswer,
  },
  assistant: {
    invokeIntent: { yes: '{"Response":{"identity":"1","response":"Hello"}}' },
  },
  calendar: {
    calendarArguments: { yes: 'ColumnObject~OBJSEP~name=team', none: '' },
    calendarEntries: { yes: '<ENTRY KEY="1"/>', none: '' },
    calendarRights: { yes: '<action id="A"/>', none: '' },
    calendarSetup: { yes: '<DATA_PROVIDER PROVIDER_ID="holiday"/>', none: '' },
    deleteEntry: { ...aYes, but: ['the calendar asks what has become of it', 'nothing', 'null'] },
    moveEntry: { ...aYes, but: ['it was not moved', 'nothing', 'null'] },
    objectForDay: { yes: 'holiday', none: '' },
    phoneEvents: { yes: '<EVENT ID="1"/>', none: '' },
    settlePlan: aYes,
  },
  detailing: {
    brands: { yes: '<brand brand="B1"/>', none: '' },
    mappedContents: { yes: contents, none: '', but: ['without its list there are none', 'sentence', 'zero'] },
    newContents: { yes: contents, none: '' },
  },
  details: {
    addlInfoSheet: { yes: sheet },
    formMetadata: { yes: 'ColumnObject~OBJSEP~name=qty~ELEMSEP~TextObject~OBJSEP~name=qty_t' },
    itemChangeFields: { yes: '<form no="1">qty</form>', none: '' },
    objectDetails: { yes: '<form no="1"/>' },
    objectForms: { yes: '<form no="1"/>' },
    summarySheet: { yes: sheet, none: '<Root></Root>' },
  },
  documents: {
    documentList: { yes: '<ID Document_Id="1"/>', none: '' },
    documentTypes: { yes: '{"docTypes":[{"docType":"Photo"}]}', none: '' },
    documentUsage: { yes: '{"DATA":{"ANN":{"NAME":"Ann"}}}', none: '' },
    fileLimits: { yes: '{"MAX_FILE_SIZE":5}', none: '' },
    linkDocument: { yes: '<ID Document_Id="1"/>' },
    preparePages: { yes: 'folder/a.pdf', none: '' },
    removeDocument: { yes: '<Root><Detail>Deleted Successfully</Detail></Root>' },
    saveUsage: { ...aYes, but: ['any answer will do', 'nothing', 'null'] },
    saveUserDocument: anyAnswer,
    sendChosenFile: { ...anyAnswer, but: ['the next request tells what has become of it', 'page'] },
    storeProfileImage: anyAnswer,
    uploadChosenDocument: { yes: '<ID Document_Id="1"/>' },
    uploadFieldFile: { yes: 'photo_7.jpg' },
    usageLog: { yes: '{"DATA":[{"START_TIME":1,"END_TIME":2,"TOTAL_TIME":1}]}', none: '' },
  },
  fieldForce: {
    allGeofences: { yes: '{"geofence":[{}]}', none: '' },
    allPlaces: { yes: '{"status":{"0":"{\\"descr\\":\\"Home\\",\\"addDate\\":\\"2027\\",\\"chgDate\\":\\"2027\\"}"}}', none: '' },
    associationObjects: { yes: '{"objList":[{"obj_name":"order"}]}', none: '' },
    courseContents: { yes: '{"videoList":[]}' },
    deactivateContent: aYes,
    deletePlace: aYes,
    extractedPages: { yes: '{"pages":[{"identity":"a.html"}]}' },
    labelsOfNotice: { yes: '[{"label_no":"1"}]', none: '' },
    libraryContents: { yes: '{"contents":[{"docId":"1"}]}', none: '' },
    linkedTransactions: { yes: '{"transactions":[{"@ref_id":"1"}]}', none: '' },
    objectLink: { yes: '{"TargetObject":"order"}' },
    pinContent: aYes,
    presentationBrands: { yes: '{"brands":[{"brand_code":"B1"}]}', none: '' },
    renewLabels: anyAnswer,
    saveAnswers: aYes,
    savePlace: aYes,
    savePresentation: aYes,
    saveWatched: aYes,
    transactionDetails: { yes: '{"@ref_id":"1"}' },
    updatePageInfo: aYes,
    userInfo: { yes: '{"result":{"UserInfo":{"entityCode":"E1"}}}' },
    userPresentations: { yes: '{"presentations":[{"presId":"1"}]}', none: '' },
    userTags: { yes: '["<b>Order 1</b>"]', none: '' },
  },
  figures: {
    componentData: { yes: '{"0":{"qty":5}}', none: '', but: ['so short a text has no figures', 'zero'] },
    dashboardPages: { yes: '<DASHBOARD_PAGE/>', none: '' },
    exportCharts: anyAnswer,
    filterValues: lookup,
    reportMetadata: { yes: '{"metaData":"<Root><view/></Root>"}' },
    saveChartPicture: anyAnswer,
  },
  'figures/hosted': {
    accountActivity: { yes: '{"ACTIVITY_DATA":[{"USER_ID":"ANN"}]}', none: '' },
    backgroundJobFile: { yes: '3 rows were read', but: ['a log may say anything', 'sentence', 'nothing', 'null', 'zero'] },
    backgroundJobStatus: { yes: '{"percentage":50}' },
    dashboardFigures: { yes: '[{"qty":5}]', none: '' },
    dashboardMetadata: { yes: '{"view":[{}]}' },
    reportLayouts: { yes: '{"result":"success"}' },
    saveReport: aYes,
    savedReport: { yes: '{"result":"success","report":{}}' },
  },
  lookups: {
    dataModelLog: { yes: '<Root/>~@!~order' },
    dirtyDataModels: anyAnswer,
    lookupAt: lookup,
    lookupList: lookup,
    lookupSuggestions: lookup,
    mapData: { yes: '{"marks":[]}', none: '' },
    mapLookup: lookup,
    mapSheet: anyAnswer,
    popHelp: { yes: '<POPUP FIELD_NAME="item"/>', none: '' },
    scanLookup: anyAnswer,
    scopeData: { yes: '[{"id":"A","value":"Anvil"}]', none: '' },
    scopeFile: { yes: '[{"code":"A"}]', none: '' },
    scopeFiles: { yes: 'data/items.json~#<Root/>', none: '' },
    scopeObject: { yes: '{"items":[]}' },
    visitedWith: { yes: '[{"code":"ANN"}]', none: '' },
  },
  menus: {
    explorer: { yes: '<entry><id>SFA.1</id></entry>', none: '<Root/>' },
    favourites: { yes: '<entry><id>SFA.1</id></entry>', none: '' },
    menuDetails: { yes: '<detail><descr>Orders</descr></detail>' },
  },
  printing: {
    printReport: { yes: '<ID Document_Id="1"/>' },
    printStatus: anyAnswer,
    reportChangeFields: { yes: '<form no="1">site</form>', none: '' },
    reportCriteria: { yes: '<xs:schema xmlns:xs="x"><arguments/></xs:schema>' },
    reportItemChange: anyWord,
    reportLookup: lookup,
    validateCriteria: anyAnswer,
  },
  records: {
    confirmRow: anyWord,
    confirmRows: anyWord,
    createWizardBean: anyAnswer,
    feedFile: { yes: rows, none: '' },
    feedRows: { yes: 'Success,12', none: 'Failure' },
    feedSheet: anyAnswer,
    finishPages: booked,
    finishTransaction: booked,
    finishWizard: booked,
    formServiceHandler: anyAnswer,
    itemChange: anyWord,
    linkedRecords: { yes: '<Root><html>Order</html></Root>', none: 'Failure', but: ['it stands alone', 'nothing', 'null'] },
    newRecordData: anyAnswer,
    newRow: anyAnswer,
    nextForm: anyAnswer,
    nextPage: anyWord,
    offeredRows: { yes: rows, none: '' },
    previousPage: anyWord,
    processItemChange: anyWord,
    recordData: { yes: rows, none: '' },
    recordServiceHandler: { ...aYes, but: ['saying nothing is no refusal', 'nothing', 'null'] },
    rowServiceHandler: { ...aYes, but: ['saying nothing is no refusal', 'nothing', 'null'] },
    searchHistory: anyAnswer,
    storeAnnotations: anyAnswer,
    summary: { yes: '<b>Order 7</b>', none: '', but: ['it is a part of a page', 'page'] },
    tagDetails: { yes: '<row key="7"><tag>A</tag></row>', none: '' },
    taxDescription: { yes: 'Domestic sale', but: ['a name may be any text', 'sentence'] },
    taxItemChange: anyWord,
    uploadRecordFile: { yes: '<doc_id>7</doc_id>' },
    userAction: { yes: `<Root><metadata>ColumnObject~OBJSEP~name=qty</metadata>${rows}</Root>` },
    userActionData: anyWord,
    weighMetadata: { yes: '<Root><WEIGHING_DATA_URL>http://scales</WEIGHING_DATA_URL></Root>', none: '' },
    weighingData: { yes: '<weight>5</weight>', none: '' },
  },
  search: {
    addQuickFilter: { yes: '<filter name="Open"/>' },
    deleteFilters: aYes,
    removeQuickFilter: aYes,
    saveFilter: aYes,
    saveFilterValues: aYes,
    saveTagDescriptions: aYes,
    tagRecords: aYes,
    taggingMetadata: { yes: '<TAG_ID id="A"/>', none: '' },
    topSearches: { yes: '<text>Anvil</text>', none: '' },
  },
  signIn: {
    applicationDescription: { yes: 'Failure analysis', but: ['any text is a name', 'sentence', 'nothing', 'null', 'zero'] },
    applicationGroups: { yes: '<APPL_GROUP name="Sales"/>', none: '' },
    applications: { yes: 'SFA[Sales Force Automation],FIN[null]', none: '' },
    changePassword: { yes: 'UPDATED', but: ['why the password is not changed', 'sentence'] },
    connectionOption: { yes: '1', none: '', but: ['works with a network only', 'zero'] },
    displayLabels: anyAnswer,
    forgotPassword: anyAnswer,
    invitationStatus: aYes,
    invitations: { yes: '[{"code":"I1"}]', none: '' },
    login: { yes: '<STATUS_CODE>ACCEPTED</STATUS_CODE>' },
    'login, code of a device': { ...aYes, but: ['any answer will do', 'nothing', 'null'] },
    'login, one-time code': { yes: '<STATUS_CODE>ACCEPTED</STATUS_CODE>~SEP~ANN~SEPE~secret', but: ['a wrong code', 'zero'] },
    newInvitation: aYes,
    removeMobileSession: anyAnswer,
    requestApproval: { ...anyAnswer, but: ['a page may say that it is done', 'page'] },
    resumeSession: { ...aYes, but: ['lets nobody in', 'sentence', 'nothing', 'null', 'zero'] },
    selectSite: { ...aYes, but: ['any answer will do', 'nothing', 'null'] },
    sendOneTimeCode: { yes: '1', but: ['not sent', 'zero'] },
    serverInfo: { yes: '<SERVER_INFO/>' },
    signOut: { ...anyAnswer, but: ['the login page', 'page'] },
    sites: { yes: '<Site><code>S1</code></Site>', none: '' },
    updateActiveStatus: anyAnswer,
    userLicences: { yes: '[{"User_Lic_Type":"MF"}]', none: '' },
    userPreference: anyAnswer,
    verifyForgottenPassword: { yes: '<minPwdLen>8</minPwdLen>' },
  },
  social: {
    allPosts: { yes: '<post id="P1"/>', none: '' },
    callMeeting: aYes,
    changeCircle: aYes,
    changeOwnList: aYes,
    circleList: { yes: '{"CIRCLES":[{"CIRCLE_ID":"C1"}]}', none: '' },
    clearNotifications: aYes,
    comments: { yes: '{"RM":0,"CMTS":[{"CI":"1"}]}', none: '' },
    deletePost: aYes,
    findEntities: { yes: '<UserCode id="ANN">Ann</UserCode>', none: '' },
    groupList: { yes: '<GROUP><GROUP_ID>G1</GROUP_ID></GROUP>', none: '' },
    groupMembers: { yes: '{"MEMBERS":[{"MEMBER_ID":"ANN"}]}', none: '' },
    lookAtSpace: anyAnswer,
    makeCircle: { yes: '<Root><CircleName>Shop</CircleName><CircleId>C1</CircleId></Root>' },
    makeComment: { yes: '{"CI":"1","TX":"Hello"}' },
    newPosts: { yes: '<post id="P1"/>', none: '' },
    notificationLog: { yes: '<Detail><msg_id>1</msg_id></Detail>', none: '' },
    oneCircle: { yes: '{"CIRCLES":[{"CIRCLE_ID":"C1","MEMBERS":[]}]}' },
    react: anyAnswer,
    reactions: { yes: '{"1":{"count":2}}', none: '' },
    saveGroup: aYes,
    sharePost: aYes,
    somePosts: { yes: '<post id="P1"/>', none: '' },
    writePost: { yes: '<Root><a/><b>P1</b></Root>' },
  },
  surveys: {
    assesseeInfo: { yes: '<form><input name="Detail2.1.result"></form>' },
    assesseeList: lookup,
    pagePart: { ...anyAnswer, but: ['it is a part of a page', 'page'] },
    popupData: { yes: '{"DETAILS":[{"id":"A"}]}', none: '' },
    submitSummary: aYes,
    submitSurvey: aYes,
    submitTracking: aYes,
    surveyList: { yes: '<survey><survey_id>1</survey_id></survey>', none: '' },
    surveyPage: { yes: '<form><input name="Detail2.1.result"></form>' },
    trackingList: { yes: '<Detail1><descr>Call more</descr></Detail1>', none: '' },
  },
  workflow: {
    inbox: { yes: '<entry><ref_id>7</ref_id></entry>', none: '' },
    section: { yes: '<b>Order 7</b>', none: '', but: ['its user reads what it says', 'sentence', 'zero', 'page'] },
    signOff: { yes: '<Root><Detail>Success</Detail></Root>' },
  },
}

type Known = AnyExchange<never, unknown>
const isExchange = (one: unknown): one is Known => one instanceof Object && 'needs' in one && 'method' in one

/** Those that a function makes, and the login, whose answers are kept as they came: what was sent says how they are read. */
const made: Record<string, Known> = {
  'documents/uploadFieldFile': uploadFieldFile(new File([], 'photo.jpg')),
  'records/feedFile': feedFile('1'),
  'social/oneCircle': oneCircle('C1'),
  'signIn/login': { ...login, read: readLoginReply },
  'signIn/login, code of a device': { ...login, read: readDeviceCheck },
  'signIn/login, one-time code': { ...login, read: readVerifiedCode },
}
const folderOf = (file: string): string => file.split('/').slice(1, -1).join('/') || '.'
const modules = import.meta.glob<Record<string, unknown>>(['./**/*.ts', '!./**/*.test.ts'], { eager: true })
const exported = Object.entries(modules).flatMap(([file, module]) =>
  Object.entries(module).flatMap(([name, one]) => (isExchange(one) ? [[`${folderOf(file)}/${name}`, one] as const] : [])),
)
const known: Record<string, Known> = { ...Object.fromEntries(exported), ...made }

const lines = Object.entries(exchanges).flatMap(([folder, all]) =>
  Object.entries(all).map(([name, line]) => [`${folder}/${name}`, line] as const),
)

test('the table has all exchanges', () => {
  expect(lines.map(([name]) => name).sort()).toEqual(Object.keys(known).sort())
})

test('each takes what the server says to it, and nothing else', () => {
  for (const [name, { yes, none, any, but }] of lines) {
    const exchange = known[name]!
    const endOf = (text: string) => readEnd(exchange, { status: 200, text })
    const allowed: Other[] = any ? ['sentence', 'nothing', 'null', 'zero'] : none === '' ? ['nothing', 'null'] : []
    const taken = (Object.keys(others) as Other[]).filter((other) => !allowed.includes(other) && endOf(others[other]).kind === 'reply')
    const said = { needs: exchange.needs, kind: endOf(yes).kind, taken }
    expect.soft(said, name).toEqual({ needs: any ? 'answer' : 'proof', kind: 'reply', taken: but?.slice(1) ?? [] })
    if (none === undefined) continue
    expect.soft(endOf(none), name).toMatchObject({ kind: 'reply' })
    expect.soft(endOf(none), name).not.toEqual(endOf(yes))
  }
})
