import type { ActionInfoBean } from '../../wire/details/ActionInfoBean.ts'
import type { FormButton } from '../../wire/details/FormButton.ts'
import type { ObjFormDetails } from '../../wire/details/formDetails.ts'
import type { LayoutElement } from '../../wire/details/formMetadata.ts'
import type { LinkActionInfoBean } from '../../wire/details/LinkActionInfoBean.ts'
import type { ObjectDetailsReply } from '../../wire/details/objectDetails.ts'
import type { PophelpDescriptor } from '../../wire/lookups/PophelpDescriptor.ts'
import type { ObjectSearch } from '../../wire/search/objectSearch.ts'
import type { QuickFilter } from '../../wire/search/tagging.ts'
import type { OwnCalendar } from './calendar/OwnCalendar.ts'
import type { OwnReport } from './printing/OwnReport.ts'
import type { Recipe } from './records/recipes.ts'

/** A kind of record that the company keeps. Values that are not explained here mean what `wire/` says of them. */
export interface BusinessObject extends Partial<Omit<ObjectDetailsReply['object'], 'feedForm'>> {
  code: string
  /** The object whose records it lists, and from which it has whatever isn't said here. */
  like?: string
  /** The condition that holds for those that it lists. */
  where?: string
  title: string
  type: string
  /** Works without a network, too. */
  offline?: boolean
  forms: Form[]
  actions?: Action[]
  links?: Partial<LinkActionInfoBean>[]
  search?: Search
  tags?: Tag[]
  documentTypes?: TakenType[]
  documents?: OwnDocument[]
  quickFilters?: OwnQuickFilter[]
  chain?: InChain
  map?: ShownOnMap
  calendar?: OwnCalendar
  report?: OwnReport
  /** Each new record is a post: the columns with its group and its words. */
  post?: { group: string; text: string }
}

/** What a page of type "M" shows for its criteria, which have the names of these columns. */
interface ShownOnMap {
  /** Whose records are shown. */
  object: string
  /** The column with the position where it was; "cust_code.position" is that of the record that `cust_code` names. */
  place: string
  since: string
  by: string
}

/** How a record stands among those that belong together, such as an order, its shipment and its invoice. All names are columns of its first form. */
export interface InChain {
  /** Which names the record before it. */
  follows?: string
  icon: string
  /** Says how the record is: its value -> "good", "warn" or "bad". */
  state?: string
  tones?: Record<string, string>
  date?: string
  amount?: string
  /** What is told of it when it is opened there. */
  details: string[]
  /** What is told of it above a chain that begins with it. */
  overview?: string[]
}

/** What its records take documents as. */
export interface TakenType {
  name: string
  /** Kinds of content: "IMAGE". */
  content: string[]
  least?: number
  /** Any number, when left out. */
  most?: number
}

/** A document that its records have from the start. */
export interface OwnDocument {
  /** Of its file in the company's folder. */
  id: string
  name: string
  documentType?: string
  description?: string
  /** The code of the user who has added it, and when. */
  by?: string
  date?: string
  deleted?: boolean
  /** The key of the record that has it; all have it, when left out. */
  of?: string
}

/** What users can put on its records. */
export interface Tag {
  id: string
  text: string
  color: string
}

/** A filter for rows that have arrived: a condition, or the values of a column. */
export interface OwnQuickFilter {
  name: string
  /** The form to whose rows it belongs; the first one when left out. */
  form?: string
  expression?: string
  column?: string
  gui?: QuickFilter['gui']
  /** In use from the start. */
  default?: boolean
}

/** How its records can be searched for. */
export interface Search extends Partial<Pick<ObjectSearch, 'operators' | 'period' | 'yearStart' | 'yearEnd'>> {
  /** Columns of the first form. */
  fields: string[]
  arguments?: Argument[]
  filters?: Filter[]
}

/** A value with which the list is asked for. */
export interface Argument {
  name: string
  title: string
  type?: string
  mandatory?: boolean
  /** The condition that it makes: a prompt stands where its value comes. */
  finds: string
}

export interface Filter {
  name: string
  expression: string
  /** In use as soon as the list is opened. */
  default?: boolean
}

export interface Form extends Partial<Omit<ObjFormDetails, 'no' | 'TranIdCols'>> {
  title: string
  /** How many there are, in a record between how many, or the rows themselves. */
  rows: number | [from: number, to: number] | string[][]
  /** The columns that those rows give. */
  listed?: string[]
  /** What an editor offers on it. */
  buttons?: FormButton['name'][]
  columns: Column[]
  /** The column whose object's records are offered: the user of the form chooses among them. */
  offers?: string
  /** The rows that a new record has in it. */
  initial?: Record<string, string>[]
  /** The column whose amount is taxed, and the taxes: code -> the condition on the row under which it applies. */
  taxes?: { on: string; environments: Record<string, string> }
}

export interface Column extends Partial<LayoutElement<'ColumnObject'>> {
  name: string
  label?: string
  key?: boolean
  /** Caption of the box in which the form shows it. */
  group?: string
  /** What can be chosen: the kept value -> its words. */
  options?: Record<string, string>
  /** The object whose keys are the values. */
  object?: string
  value?: Recipe
  lookup?: Partial<PophelpDescriptor>
  /** Condition on the records of that object under which they can be chosen; "row." stands before columns of this row. */
  choices?: string
  /** Conditions on the row under which it can't be edited, or isn't seen. */
  protectedIf?: string
  hiddenIf?: string
  /** Condition -> the message with which a row is refused where it holds, or that its user has to confirm. */
  refuse?: Record<string, string>
  warn?: Record<string, string>
}

export interface Action extends Partial<ActionInfoBean> {
  title: string
  /** New values of the record. */
  set?: Record<string, string>
  /** The record goes. */
  delete?: boolean
  /** What its user fills in first. Then it changes the rows of the form that he is in, and `set` may name what he has entered: "{reason}". */
  asks?: Column[]
  /** Columns of those rows, each with the one that says by how many per cent it rises. */
  raise?: Record<string, string>
  /** Condition -> the message with which the action is refused where it holds. */
  refuse?: Record<string, string>
}

/** Whether a record is entered page by page, while the server follows: a wizard or a process. */
export const isWizard = ({ type }: BusinessObject): boolean => /^[WZP]$/.test(type)

export const keyNames = ({ columns }: Form): string[] => columns.filter(({ key }) => key).map(({ name }) => name)
