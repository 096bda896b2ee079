import type { ObjDetails } from '../../objects/details/ObjDetails.ts'

/** How the rows of a form stand in their list. */
export interface FormView {
  /** How many stand side by side where there is room; 0 leaves each its own line. */
  tiles: number
  /** The fields by whose values they are grouped, and then split within a group; empty where they aren't. */
  group: string
  xCol: string
}

/** What can be shown to a customer during a visit: its form is known by its place and title. */
export const isBrands = ({ name, getFormDetails }: ObjDetails, formNo: number): boolean =>
  formNo === 5 && /^dcdet_wiz$/i.test(name) && /^\s*brands\s*$/i.test(getFormDetails(formNo)?.title ?? '')

/** As the form's own settings say: "tiles=2~0&group=category&xCol=unit". */
export function formView(details: ObjDetails, formNo: number): FormView {
  const options = new URLSearchParams(details.getFormDetails(formNo)?.formViewOpts ?? '')
  const read = (name: string): string => options.get(name)?.trim() ?? ''
  const tiles = Number.parseInt(read('tiles'), 10) || (isBrands(details, formNo) ? 2 : 0)
  return { tiles: Math.max(tiles, 0), group: read('group'), xCol: read('xCol') }
}
