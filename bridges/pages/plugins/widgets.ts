import { leaveForm, openForm } from '../../../client/collab/documents/openForm.ts'
import { openPopup } from '../../../kit/popups/popup.ts'
import { fail } from './exceptions.ts'

/** Page scripts hand over elements, or these wrappers around them. */
const unwrap = (widget: HTMLElement | Wrapper): HTMLElement => (widget instanceof Wrapper ? widget.getWrappedObject() : widget)

abstract class Wrapper {
  protected abstract readonly element: HTMLElement
  getElement = (): HTMLElement => this.element
  getWrappedObject = (): HTMLElement => this.element
}

export class Widget extends Wrapper {
  protected readonly element: HTMLElement

  constructor(widget: HTMLElement | Wrapper) {
    super()
    this.element = unwrap(widget)
  }

  static asWidget(elementId: string): Widget | undefined {
    const element = document.getElementById(elementId)
    return element ? new Widget(element) : undefined
  }

  getParent = (): HTMLElement | null => this.element.parentElement
  setWidth = (width: string): void => this.element.style.setProperty('width', width)
  setHeight = (height: string): void => this.element.style.setProperty('height', height)
  setPixelSize(width: number, height: number): void {
    this.setWidth(`${width}px`)
    this.setHeight(`${height}px`)
  }
  /** What a plugin has drawn keeps the styles by which it has its look. */
  setStyleName(name: string): void {
    const own = ['pluginForm', 'fillsWindow'].filter((style) => this.element.classList.contains(style))
    this.element.className = [...own, name].join(' ')
  }
  addStyleName = (name: string): void => this.element.classList.add(...name.split(/\s+/).filter(Boolean))
  removeStyleName = (name: string): void => this.element.classList.remove(...name.split(/\s+/).filter(Boolean))
}

/** Shows a form of a plugin over the page; or, made with two flags, whatever is added to it. */
export class PopupPanel extends Wrapper {
  protected readonly element: HTMLElement
  /** Of a plugin: it has a way of its own to be shown. */
  #form?: HTMLElement
  readonly #closesItself: boolean
  #isModal: boolean
  #close?: () => void

  constructor(...given: [form: HTMLElement | Wrapper] | [autoHide: boolean, modal: boolean]) {
    super()
    if (given.length !== 1 && given.length !== 2) fail('Invalid arguments for PopupPanel.')
    if (given.length === 1) this.#form = unwrap(given[0])
    this.element = this.#form ?? Object.assign(document.createElement('div'), { className: 'popup_container', role: 'dialog' })
    this.#closesItself = given.length === 2 && Boolean(given[0])
    this.#isModal = given.length === 2 && Boolean(given[1])
  }

  add(widget: HTMLElement | Wrapper): void {
    const element = unwrap(widget)
    if (element.matches('.fillsWindow')) this.#form = element
    else this.element.append(element)
  }

  show(): void {
    if (this.#close) return
    const closed = (): void => {
      this.#close = undefined
    }
    if (this.#form) this.#close = openForm(this.#form, undefined, closed)
    else {
      const [glass, outside] = [this.#isModal ? 'bgGlass' : undefined, this.#closesItself]
      this.#close = openPopup(this.element, { glass, outside, dismiss: outside ? () => this.hide() : undefined })
    }
  }

  hide(): void {
    if (this.#form) leaveForm(this.#form)
    else this.#close?.()
    this.#close = undefined
  }

  /** Forms have their place, and everything else stands in the middle. */
  center = (): void => this.show()
  setPopupPosition = (left: number, top: number): void =>
    void Object.assign(this.element.style, { inset: `${top}px auto auto ${left}px`, margin: '0', transform: 'none' })
  setModal(isModal: boolean): void {
    this.#isModal = Boolean(isModal)
  }
}
