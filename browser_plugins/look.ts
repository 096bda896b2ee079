import parts from '../kit/parts.css?inline'
import theme from '../kit/theme.css?inline'

/** All that is ours on the page stands in these. */
const roots = '.pluginForm, .layer'

/** Pages set their buttons apart; ours say so themselves where they need it. */
const buttons = '.button { margin: 0; }'
/** Pages colour their headings, and ours stand on ink. */
const titles = 'h1, h2 { color: inherit; }'

/** Names of animations are those of the whole page, wherever they are defined. */
function withOwnAnimations(look: string): string {
  const names = [...look.matchAll(/@keyframes\s+([\w-]+)/g)].map(([, name]) => name)
  const used = new RegExp(`(?<![\\w-])(${names.join('|')})(?![\\w-])`, 'g')
  return look.replace(/@keyframes\s+[\w-]+|animation(?:-name)?\s*:[^;}]+/g, (found) => found.replace(used, 'zynpluginext-$1'))
}

/**
 * The client's look for our own elements alone: its names are those of any page, such as ".row". What it says of the page is said of our
 * roots, and a rule about one of these has to say so.
 */
export function scoped(look: string): string {
  const own = withOwnAnimations(look)
    .replace(/(?<=^|[\s,{}(/])(?::root|body)(?=[\s,:{>])/g, ':scope')
    .replace(/(?<=^|[\s,{}(/])\.(?:pluginForm|layer)(?![\w-])/g, ':scope$&')
  return `@scope (${roots}) {${buttons}${own}${titles}}`
}

/** Before anything of ours is drawn. */
export const addLook = (): void =>
  document.head.append(Object.assign(document.createElement('style'), { textContent: scoped(theme + parts) }))
