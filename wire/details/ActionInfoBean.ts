/** What can be done with a record: one "action" element of an object's details. All values are texts, empty where the element has none. */
export interface ActionInfoBean {
  formNo: string
  id: string
  enabled: string
  title: string
  interactive: string
  image: string
  actionType: string
  objContext: string
  serviceHandler: string
  placement: string
  /** "1": stays usable while several rows are selected. */
  multiRowOpt: string
  /** On the right swipe strip when positive, on the left when negative, ordered by the number. */
  swipePosition: string
  actionId: string
  showInSidePanel: string
  defNoData: string
  actionArg: string
  pageContext: string
  displayMode: string
  showConfirm: string
  lineNo: string
  recordSpecific: string
  confirmationReq: string
  cmpType: string
  cmpName: string
  metName: string
  argVal: string
  serviceCode: string
}

/** Each value and the attribute that holds it. */
export const actionAttributes = {
  formNo: 'formNo',
  id: 'id',
  enabled: 'enabled',
  title: 'title',
  interactive: 'interactive',
  image: 'image',
  actionType: 'action_type',
  objContext: 'obj_context',
  serviceHandler: 'service_handler',
  placement: 'placement',
  multiRowOpt: 'multiRowOpt',
  swipePosition: 'swipe_position',
  actionId: 'action_id',
  showInSidePanel: 'showInPanel',
  defNoData: 'def_NoData',
  actionArg: 'action_arg',
  pageContext: 'page_context',
  displayMode: 'display_mode',
  showConfirm: 'show_confirm',
  lineNo: 'line_no',
  recordSpecific: 'rec_specific',
  confirmationReq: 'confirmation_req',
} as const

/** The same for its first child, whose text is the service code. */
export const serviceAttributes = { cmpType: 'cmpType', cmpName: 'cmpName', metName: 'metName', argVal: 'argVal' } as const

const readAttributes = <Name extends string>(from: Element | null, attributes: Record<Name, string>): Record<Name, string> =>
  Object.fromEntries(
    Object.entries<string>(attributes).map(([name, attribute]) => [name, from?.getAttribute(attribute)?.trim() ?? '']),
  ) as Record<Name, string>

export function readAction(element: Element): ActionInfoBean {
  const service = element.firstElementChild
  const action = { ...readAttributes(element, actionAttributes), ...readAttributes(service, serviceAttributes) }
  // Actions of form 99 work on the header, whatever else the server says.
  return { ...action, objContext: action.formNo === '99' ? '1' : action.objContext, serviceCode: service?.textContent?.trim() ?? '' }
}
