import type { Metadata } from '../../../client/collab/documents/metadataKeys.ts'
import type { Constant } from './enums.ts'
import { fail } from './exceptions.ts'

/** Values are known by it, also those of another page. */
const className = 'vetra.zynria.social.client.plugins.misc.MetadataValue'
let values = 0

/** One value of any kind, handed on as it is. */
export class MetadataValue {
  readonly #text = `${className}@${(++values).toString(16)}`
  constructor(readonly value?: unknown) {}
  toString = (): string => this.#text
}

/** The map with which page scripts describe to a plugin what it is for, with the keys of its edition. */
export function metadataMap(keys: Readonly<Record<string, Constant>>) {
  return class PluginMetadata {
    readonly #values = new Map<Constant, MetadataValue>()

    /** Gives back what stood there before, like `remove`. */
    put(key: Constant, value: MetadataValue): MetadataValue | undefined {
      this.validateKeyValue(key, value)
      const before = this.#values.get(key)
      this.#values.set(key, value)
      return before
    }

    get = (key: Constant): MetadataValue => this.#values.get(key) ?? new MetadataValue()

    remove(key: Constant): MetadataValue | undefined {
      const before = this.#values.get(key)
      this.#values.delete(key)
      return before
    }

    keys = (): Constant[] => [...this.#values.keys()]

    copy(): PluginMetadata {
      const copy = new PluginMetadata()
      for (const [key, value] of this.#values) copy.put(key, value)
      return copy
    }

    validateKeyValue(key?: Constant, value?: MetadataValue): void {
      if (!Object.hasOwn(keys, String(key))) fail('key is not window[defaultNamespace].enums.MetadataKey.')
      if (!String(value).includes(className)) fail('value is not window[defaultNamespace].metadata.MetadataValue.')
    }

    cast = (): PluginMetadata => this

    /** What the plugin reads. A key that is only a name is no constant: nobody sees it. */
    getObject(): Metadata {
      const known = [...this.#values].filter(([key]) => keys[String(key)] === key)
      return Object.fromEntries(known.map(([key, { value }]) => [String(key), value]))
    }
  }
}

export type PluginMetadata = InstanceType<ReturnType<typeof metadataMap>>
