// Functions for the server's own leave forms, which load this script; the client doesn't. Those pages name the server in `hostURL`.
;(() => {
  const find = (id) => document.getElementById(id)
  const textIn = (id) => find(id)?.value ?? ''
  const address = (page, parameters) => `${window.hostURL}/vetra/webwxp/jsp/${page}?${new URLSearchParams(parameters)}`
  const leave = () => [
    ['tranid', textIn('tran_id')],
    ['toDate', textIn('lve_date_to')],
    ['frmDate', textIn('lve_date_fr')],
    ['empName', textIn('employee_emp_name')],
    ['empCode', textIn('emp_code')],
  ]

  /** The field whose help is open. */
  let asking

  function viewLeaveDetail() {
    window.open(address('LeaveCalendarView.jsp', leave()), '_blank', 'toolbar=no, scrollbars=yes,resizable=yes, width=800, height=500')
  }

  /** The server also says no with status 200: by a bare "false", a list of errors, or a page of its own in place of the details. */
  const isRefusal = (text) =>
    /^\s*(false)?\s*$|Session Expired|<Errors[\s>]|<error id=|<Exception>/i.test(text) ||
    (/^\s*<(!doctype|html)/i.test(text) && !text.includes('container1'))

  /** False when there are none to be had: an error page doesn't belong into the form. */
  async function fillInDetails() {
    const reply = await fetch(address('LeaveCal.jsp', leave()), { credentials: 'include' }).catch(() => undefined)
    const holder = find('expandyDemoDiv')
    const details = reply?.ok ? await reply.text().catch(() => '') : ''
    if (!holder || isRefusal(details)) return false
    holder.innerHTML = details
    return true
  }

  /** The heading of a block opens it, and closes the others. */
  function initExpandy() {
    const blocks = [...document.querySelectorAll('.container1')]
    const parts = (block) => [...block.children].filter((part) => !part.matches('h2'))
    const turn = (block, isOpen) => {
      block.querySelector('h2')?.setAttribute('aria-expanded', String(isOpen))
      for (const part of parts(block)) {
        part.hidden = !isOpen
        if (isOpen) part.animate({ opacity: [0, 1] }, 400)
      }
    }
    for (const block of blocks) {
      const heading = block.querySelector('h2')
      if (!heading || heading.hasAttribute('aria-expanded')) continue
      heading.setAttribute('role', 'button')
      heading.tabIndex = 0
      heading.onclick = () => {
        const isOpen = heading.getAttribute('aria-expanded') === 'true'
        for (const one of blocks) turn(one, one === block && !isOpen)
      }
      heading.onkeydown = (event) => {
        if (event.key !== 'Enter' && event.key !== ' ') return
        event.preventDefault()
        heading.click()
      }
      turn(block, false)
    }
  }

  async function innerDivFunction() {
    // The icon asks again.
    if (!(await fillInDetails())) return
    for (const id of ['expandyDemoDiv', 'hideDiv']) if (find(id)) find(id).style.display = 'block'
    if (find('calanderIcn')) find('calanderIcn').onclick = null
    initExpandy()
  }

  function viewPopHelp(objName, fieldName, currObj) {
    asking = currObj
    const employee = textIn('emp_code')
    const parameters = [
      ['OBJ_NAME', objName],
      ['FIELDNAME', fieldName],
      ['KEYSTRING', ':as_emp_code,:as_emp_code'],
      ['as_emp_code', employee],
      ['as_emp_code', employee],
    ]
    const size = `left=250,top=0,width=${screen.width / 2 + 130},height=${screen.height - 70}`
    window.open(address('PopUp.jsp', parameters), '', `toolbar=no,status=yes,resizable=no,scrollbars=no,${size}`)
  }

  function assignValue(value) {
    const field = typeof asking === 'string' ? find(asking) : asking
    if (!field) return
    field.value = value
    field.focus()
  }

  function SelectEncMode(val) {
    const label = { P: 'Pay Roll', V: 'Voucher' }[val] ?? val
    const option = [...(find('encash_mode')?.options ?? [])].find((one) => one.text === label)
    if (option) option.selected = true
  }

  function setEncashMode() {
    window.gotBlur?.('encash_mode')
    SelectEncMode(document.getElementsByName('encash_mode')[0]?.value.trim())
  }

  function PeriodCode(obj) {
    const field = find('prd_code__payroll')
    if (field && obj.value === 'V') field.style.display = 'none'
    if (field && obj.value === 'P') field.style.display = ''
  }

  function closeScreen() {
    window.close()
    return true
  }

  Object.assign(window, {
    viewLeaveDetail,
    viewLeaveDetailDiv: () => void fillInDetails(),
    initExpandy,
    innerDivFunction,
    viewPopHelp,
    assignValue,
    assignValuetxt: (value) => value && assignValue(value),
    SelectEncMode,
    setEncashMode,
    PeriodCode,
    closeScreen,
    getHttpObject: () => new XMLHttpRequest(),
  })
})()
