/*
 * Writes as XML what clients must know of an object before they show or edit its records: forms,
 * actions, links, layout, lookups and the fields whose change matters. The answers at the end are
 * found by servlet and action; most go through `about`, which finds the object that the request
 * names and hands it to a writer here. Writers pick from the company's files the values that the
 * wire format has names for, so a value without such a name doesn't reach the client.
 */
import { writeData, writeXml } from '../../../kit/texts/xml.ts'
import { type ActionInfoBean, actionAttributes, serviceAttributes } from '../../../wire/details/ActionInfoBean.ts'
import { formFields } from '../../../wire/details/formDetails.ts'
import { layoutAttributes, writeMetadata, writeOptions } from '../../../wire/details/formMetadata.ts'
import { writeItemChangeFields } from '../../../wire/details/itemChangeFields.ts'
import { type LinkActionInfoBean, linkChildren } from '../../../wire/details/LinkActionInfoBean.ts'
import { objectFields } from '../../../wire/details/objectDetails.ts'
import { popupAttributes } from '../../../wire/lookups/PophelpDescriptor.ts'
import { taxForm } from '../../../wire/records/taxes.ts'
import { type SavedFilter, writeObjectSearch } from '../../../wire/search/objectSearch.ts'
import type { SessionAnswers } from '../answers.ts'
import { type Action, type BusinessObject, type Column, type Form, keyNames } from '../businessObject.ts'
import { errorReply } from '../errors.ts'
import { boundNames } from '../lookups/choices.ts'
import { initialValue, itemChangeColumns } from '../records/rules.ts'
import { taxObject } from '../records/taxes.ts'
import { filtersOf, searchOf } from '../search/objectSearch.ts'
import { rememberedOf } from '../search/Remembered.ts'
import { about } from './about.ts'
import { readSheet } from './sheets.ts'

/** Of the values that a file gives, those that the reply has a place for, as the reply calls them. */
const valuesOf = (names: readonly string[], from: object): Record<string, string> =>
  Object.fromEntries(names.flatMap((name) => (name in from ? [[name, String(from[name as never])]] : [])))

/** Each value under the name that its attribute has. */
const renamed = (names: Record<string, string>, from: object): Record<string, string> =>
  Object.fromEntries(Object.entries(names).map(([name, attribute]) => [attribute, String((from as Record<string, string>)[name] ?? '')]))

/** By this the server knows an action again. */
export const serviceCode = ({ serviceCode, title }: Action): string => serviceCode ?? title

/**
 * Forms count from 1 on the wire and from 0 in the list. The key columns are joined by ":", and
 * stand last so that they win over a value of the same name in the file.
 */
const writeForm = (form: Form, index: number): string =>
  writeXml('form', { ...valuesOf(formFields, form), TranIdCols: keyNames(form).join(':') }, { no: String(index + 1) })

/**
 * What the file says of an action wins over these defaults, as it is spread after them. The
 * handler follows from what the action does: "4" if it asks for something, even when it also sets
 * values, "2" if it only sets or deletes, and otherwise empty.
 */
export function writeAction(action: Action): string {
  const whole: Partial<ActionInfoBean> = {
    formNo: '1',
    objContext: '1',
    enabled: '1',
    pageContext: '1',
    serviceHandler: action.asks ? '4' : action.set || action.delete ? '2' : '',
    ...action,
  }
  // Action and service are written from the same values, each under its own attribute names; the
  // code by which the server finds the action again is the text of the service.
  const service = writeXml('service', writeData(serviceCode(action)), renamed(serviceAttributes, whole))
  return writeXml('action', service, renamed(actionAttributes, whole))
}

/**
 * Columns of a list are written by this too; they give no form and so belong to form "1".
 */
function writeLink(link: Partial<LinkActionInfoBean>): string {
  const { formNo = '1', fieldName = '', autoInvoke = '' } = link
  // The children are all called "value", so a reader can tell them apart only by their place. A
  // nameless place or a missing value therefore still gets an empty element; leaving it out would
  // shift those after it.
  const children = linkChildren.map((name) => writeXml('value', writeData(name ? (link[name] ?? '') : '')))
  return writeXml('link', children.join(''), { formNo, fieldName, autoInvoke })
}

/** The columns that a list of records may show. */
const listColumns = ({ columns }: Form): Partial<LinkActionInfoBean>[] =>
  columns.flatMap(({ name, label, visible }, index) =>
    label && visible !== '0' ? [{ title: label, fieldName: name, lineNo: String(index + 1) }] : [],
  )

/**
 * With nothing to write the element is still there, but empty. Writers get the index, from which
 * forms take their number.
 */
const list = <One>(name: string, of: readonly One[], write: (one: One, index: number) => string): string =>
  writeXml(name, of.map(write).join(''))

/** Lists are told of their columns and how they can be searched, with the user's filters; editors of their buttons. */
function writeDetails(object: BusinessObject, reader: 'editor' | readonly SavedFilter[]): string {
  const values = writeXml('object', { ...valuesOf(objectFields, object), feedForm: '1' })
  const forms = list('forms', object.forms, writeForm)
  const actions = list('actions', object.actions ?? [], writeAction)
  const links = list('links', object.links ?? [], writeLink)
  const search = reader === 'editor' ? undefined : searchOf(object, reader)
  // The buttons of all forms stand in one list, so each carries the number of its form: one of the
  // second form says "2". Columns come from the first form alone, and the search is left out where
  // the object has none.
  const rest =
    reader === 'editor'
      ? list('buttons', object.forms, ({ buttons = [] }, index) =>
          buttons.map((name) => writeXml('button', '', { formNo: String(index + 1), name })).join(''),
        )
      : list('columns', listColumns(object.forms[0]!), writeLink) + (search ? writeObjectSearch(search) : '')
  return writeXml('Reply', values + forms + actions + links + rest)
}

export function writeLayout({ columns }: Pick<Form, 'columns'>): string {
  // Groups are numbered in the order in which columns first name them. Columns in "Price", "Item",
  // "Price" make group_1 of the first and third, and group_2 of the second. The box with the title
  // and the list of columns share that number, so both must be made from this same list.
  const groups = [...new Set(columns.flatMap(({ group }) => group ?? []))]
  const inGroup = (group: string): string[] => columns.filter((one) => one.group === group).map(({ name }) => name)
  // The starting value is worked out per column and replaces one from the file. Options are kept
  // as value -> text but written the other way round: { C: 'Complaint' } becomes the pair
  // "Complaint", "C". A column with a source gets no options here.
  return writeMetadata({
    ColumnObject: columns.map((column) => valuesOf(layoutAttributes.ColumnObject, { ...column, initial: initialValue(column) })),
    TextObject: columns.flatMap(({ name, label }) => (label ? [{ name: `${name}_t`, text: label }] : [])),
    table_column: columns.map(({ name, key, source, options = {} }) => ({
      name,
      key: key ? 'yes' : '',
      values: source ? '' : writeOptions(Object.entries(options).map(([kept, shown]) => [shown, kept])),
    })),
    GroupBox: groups.map((text, index) => ({ name: `group_${index + 1}`, text })),
    group: groups.map((text, index) => ({ name: `group_${index + 1}`, columns: inGroup(text).join(',') })),
  })
}

/**
 * Columns without a lookup are passed over. The module is the code of the object, or "X" for the
 * columns of taxes.
 */
const writeLookups = (module: string, columns: Column[]): string =>
  writeXml(
    'Reply',
    columns
      .flatMap((column) => {
        // Names of the values that the lookup depends on, each with a colon: cust_code and
        // site_code give ":cust_code,:site_code". A lookup that brings its own SQL_INPUT keeps it,
        // since it is spread last.
        const SQL_INPUT = boundNames(column).map((name) => `:${name}`)
        return column.lookup ? [{ FIELD_NAME: column.name, MOD_NAME: module, SQL_INPUT: SQL_INPUT.join(','), ...column.lookup }] : []
      })
      .map((lookup) => writeXml('POPUP', '', valuesOf(popupAttributes, lookup)))
      .join(''),
  )

/** What the server says of its objects. */
export const descriptions: SessionAnswers = {
  'WEBWXPRIARequestHandlerServlet OBJ_WXP2MENU_DETAILS': about(({ title, type }) =>
    writeXml('Reply', writeXml('detail', { descr: title, objType: type })),
  ),
  'WEBWXPRIARequestHandlerServlet OBJ_DETAILS': about((object, { visitor }, session) =>
    writeDetails(object, filtersOf(object, rememberedOf(visitor, session))),
  ),
  'RIAWizardHandlerServlet OBJ_FORMS_DET_N_BUTTON_INFO': about((object) => writeDetails(object, 'editor')),
  'RIAWizardHandlerServlet OBJ_METADATA': about(({ forms }, { values: { FORM_NO } }) => {
    // "1" is the first form. "0", a number too high or a text that is no number finds nothing and
    // gets the error.
    const form = forms[Number(FORM_NO) - 1]
    return form ? writeLayout(form) : errorReply.named('E', `There is no form ${FORM_NO}.`)
  }),
  'RIAWizardHandlerServlet OBJ_ITEMCHANGE_DET': about(({ forms }) =>
    writeItemChangeFields(
      new Map(
        [...forms, ...(taxObject()?.forms ?? [])].map((form, index) => [forms[index] ? index + 1 : taxForm, itemChangeColumns(form)]),
      ),
    ),
  ),
  'RIAWizardHandlerServlet OBJ_POPHELPINFO_ALL': about(({ code, forms, actions = [] }) =>
    writeLookups(code, [...forms.flatMap(({ columns }) => columns), ...actions.flatMap(({ asks = [] }) => asks)]),
  ),
  // A bare root says that there is none.
  'RIAWizardHandlerServlet OBJ_SUMMARY_XSL': about(({ code }) => readSheet(`${code}_summary.xsl`) ?? writeXml('Root', '')),
  // Rows of all objects can be taxed.
  'RIAWizardHandlerServlet OBJ_POPHELPINFO_ALL_X': () => writeLookups('X', taxObject()?.forms[0]?.columns ?? []),
}
