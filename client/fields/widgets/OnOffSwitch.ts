interface Words {
  on: string
  off: string
}
interface SwitchManner {
  title: string
  isOn?: boolean
  changed(isOn: boolean): void
}

/** With a zero, as style sheets that draw the words know it. */
const onOff: Words = { on: 'ON', off: '0FF' }
const wordsOf: Record<string, Words> = { Android: onOff, iOS: { on: 'I', off: 'O' } }

let switches = 0

/** A switch that stands alone, with its state in words beside it: in lists and surveys, where no field is around it. */
export class OnOffSwitch {
  readonly element = document.createElement('div')
  readonly input = document.createElement('input')

  private constructor(style: 'onoffswitch' | 'flipswitch', { on, off }: Words, { title, isOn = false, changed }: SwitchManner) {
    const id = `myonoffswitch${++switches}`
    this.element.className = `${style} switch-green`
    Object.assign(this.input, { id, title, type: 'checkbox', role: 'switch', name: style, className: `${style}-checkbox`, checked: isOn })
    this.input.ariaLabel = title
    this.input.addEventListener('change', () => changed(this.input.checked))
    const label = Object.assign(document.createElement('label'), { id: `label${id}`, htmlFor: id, className: `${style}-label slider` })
    Object.assign(label.dataset, { on, off })
    label.append(...['inner', 'switch'].map((part) => Object.assign(document.createElement('span'), { className: `${style}-${part}` })))
    this.element.append(this.input, label)
  }

  static createSwitch = (manner: SwitchManner): OnOffSwitch => new OnOffSwitch('onoffswitch', onOff, manner)

  /** In the words of the device. */
  static createOnOffSwitch = (manner: SwitchManner, os?: string): OnOffSwitch =>
    new OnOffSwitch('onoffswitch', os === undefined ? onOff : (wordsOf[os] ?? { on: 'ON', off: 'OFF' }), manner)

  /** For what is done or still to be done. */
  static createFlipSwitch = (manner: SwitchManner): OnOffSwitch => new OnOffSwitch('flipswitch', { on: 'Done', off: 'Pending' }, manner)
}
