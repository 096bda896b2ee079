/*
 * Serves the pages around a leave request as whole HTML texts: the form, the leave details, a
 * calendar and a pop-up for choosing an employee. The form takes name and employee from the
 * session's user, while its other values are fixed. Its pop-up hands a choice back through the
 * window that opened it.
 */
import { writeText } from '../../../kit/texts/xml.ts'
import type { SessionAnswers } from '../answers.ts'

/**
 * Title and body go into the markup just as they are, so whoever calls this must have prepared any
 * values in them.
 */
const page = (title: string, body: string): string => `<!doctype html>
<html lang="en">
<head>
  <meta name="viewport" content="width=device-width">
  <title>${title}</title>
  <style>
    body { margin: 16px; color: #121a2b; font: 16px/22px Roboto, Arial, sans-serif }
    label { display: block; margin: 12px 0; color: #4b566b; font-size: 13px }
    input, select { display: block; box-sizing: border-box; width: 100%; min-height: 48px; font: inherit; font-size: 16px }
    button { min-height: 48px; padding: 0 16px; font: inherit }
    h2 { min-height: 48px; margin: 0; border-top: 1px solid #c3ccda; font-size: 16px; line-height: 48px }
  </style>
</head>
<body>${body}</body>
</html>`

/**
 * Only the value passes through writeText; id, label and more are written as given and have to be
 * valid markup. The id doubles as the field's name.
 */
const input = (id: string, label: string, value: string, more = ''): string =>
  `<label>${label}<input id="${id}" name="${id}" value="${writeText(value)}" ${more}></label>`

/** Leave as the server's own page has it. Its script comes from the client. */
const form = (employee: string, name: string): string =>
  page(
    'Leave form',
    `<script>var hostURL = location.origin; function gotBlur() {}</script><script src="/js/hrLeave.js"></script>
    ${input('tran_id', 'Request', 'L-020')}${input('employee_emp_name', 'Name', name, 'readonly')}${input('emp_code', 'Employee', employee)}
    <button type="button" onclick="viewPopHelp('employee', 'emp_code', 'emp_code')">Choose an employee</button>
    ${input('lve_date_fr', 'From', '11-Jan-2027')}${input('lve_date_to', 'To', '15-Jan-2027')}
    <label>Encashment<select id="encash_mode" name="encash_mode" onchange="PeriodCode(this)"><option value="P">Pay Roll</option><option value="V">Voucher</option></select></label>
    ${input('prd_code__payroll', 'Payroll period', '2027-01')}
    <p id="hideDiv" style="display:none">Leave of this year</p>
    <button type="button" id="calanderIcn" onclick="innerDivFunction('')">Leave details</button>
    <div id="expandyDemoDiv" style="display:none"></div>`,
  )

const months = [
  ['May 2026', 'Holiday, 4 to 8 May'],
  ['August 2026', 'Holiday, 3 to 21 August'],
  ['December 2026', "Child's first day at school, 1 December"],
]
/**
 * Built once when the module loads and shared by two answers: LeaveCal.jsp sends it as a bare
 * fragment, the calendar sends it inside a page.
 */
const details = months.map(([month, days]) => `<div class="container1"><h2>${month}</h2><p>${days}</p></div>`).join('')

/**
 * Expects codes that have been through writeText. A click calls assignValue in the opening window
 * and then closes this one, so it works only as a pop-up of a page that has that function.
 */
const choices = (employees: readonly string[]): string =>
  page(
    'Employees',
    employees.map((code) => `<p><button type="button" onclick="opener.assignValue('${code}'); close()">${code}</button></p>`).join(''),
  )

/**
 * The pop-up offers the code it was asked with first, then two fixed ones. Nothing removes
 * duplicates: asked with E1042, it shows that code twice.
 */
export const leaveForm: SessionAnswers = {
  'webwxp/jsp/LeaveForm.jsp': (_, { user }) => form(user.employee, user.name),
  'webwxp/jsp/LeaveCal.jsp': () => details,
  'webwxp/jsp/LeaveCalendarView.jsp': ({ values: { empName = '' } }) => page('Leave calendar', `<h1>${writeText(empName)}</h1>${details}`),
  'webwxp/jsp/PopUp.jsp': ({ values: { as_emp_code = '' } }) => choices([as_emp_code, 'E1042', 'E1105'].map(writeText)),
}
