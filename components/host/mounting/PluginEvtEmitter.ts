import { Subject } from 'rxjs'

/** What a component tells its page. */
export class PluginEvtEmitter extends Subject<unknown> {
  emit(value: unknown): void {
    this.next(value)
  }
}
