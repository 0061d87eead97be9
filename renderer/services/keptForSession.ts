import { foundStores, type KeptStore, keepStore } from './offline/keptStores'
import { onUserLeft } from './session'

interface NamedWork {
  /** The menu's name for the page on which the work is finished. */
  title: string
  /** Tells this work from other work with the same title, such as the name of a table. */
  detail?: string
}

/** A cart, a draft or a half-filled form that its user hasn't sent. */
interface UnsentWork extends NamedWork {
  /** The path of the page on which the work is finished. */
  page: string
  /** Whether the work belongs to the branch in which it was begun. */
  isOfBranch?: boolean
}

type CanOpenPage = (path: string) => boolean

const sources = new Set<() => (UnsentWork | false)[]>()
const holders = new Set<NamedWork>()

const findUnsent = (canOpenPage: CanOpenPage) =>
  [...sources]
    .flatMap(find => find())
    .filter(work => work !== false)
    .filter(({ page }) => canOpenPage(page))

/** Carts of the program's last run whose screen hasn't loaded yet: only the screen's code can describe them. */
const findUnknown = (): NamedWork[] => (foundStores('').length > 0 ? [{ title: 'Yarım kalan sepet' }] : [])

const namesOf = (works: readonly NamedWork[]) => [
  ...new Set(works.map(({ title, detail }) => (detail ? `${title} (${detail})` : title))),
]

/** The names of all unsent work that its user can still finish, also on pages that aren't visible. */
export const unsentWork = (canOpenPage: CanOpenPage) => namesOf([...findUnsent(canOpenPage), ...findUnknown()])

/** The names of all work that must be finished before the branch changes. */
export const branchWork = (canOpenPage: CanOpenPage) =>
  namesOf([...holders, ...findUnsent(canOpenPage).filter(({ isOfBranch }) => isOfBranch), ...findUnknown()])

/**
 * Keeps the branch from changing while a screen belongs to it but has nothing unsent, such as the payment of a bill.
 * Returns a function that ends this.
 */
export function holdBranch(title: string, detail?: string) {
  const holder = { title, detail }
  holders.add(holder)
  return () => void holders.delete(holder)
}

interface OnDisk<Value> {
  /** Prefix of these stores' names on disk. Must be unique, otherwise other stores would overwrite them. */
  as: string
  storeOf: (value: Value) => KeptStore
}

/**
 * Keeps unsent work, such as a cart or a half-filled form, while its user looks at another page. It is deleted when the
 * user signs out, and when another user or business follows; after a session that the server ended, the same user finds
 * it again. Returns a function that finds the value with a name, which `create` makes at the first call:
 *
 *     const cartOf = keptForSession(() => createStore<Cart>(() => EMPTY))
 *     const cart = useStore(cartOf(tableId))
 *
 * `toWork` describes a value that still has to be sent: signing out asks about it. With `onDisk` the store of such a
 * value is also restored after the program has ended, even by a crash.
 */
export function keptForSession<Value extends object>(
  create: () => Value,
  toWork?: (value: Value, name: string) => UnsentWork | false,
  onDisk?: OnDisk<Value>,
) {
  const kept = new Map<string, Value>()
  onUserLeft(() => kept.clear())
  const keptUnder = (name = ''): Value => {
    const known = kept.get(name)
    if (known) return known
    const value = create()
    kept.set(name, value)
    if (onDisk) {
      const { as, storeOf } = onDisk
      keepStore(`${as}:${name}`, storeOf(value), () => Boolean(toWork?.(value, name)))
    }
    return value
  }
  if (toWork)
    sources.add(() => {
      // Restores the stores that no screen has asked for since the program started.
      if (onDisk) for (const name of foundStores(`${onDisk.as}:`)) keptUnder(name)
      return [...kept].map(([name, value]) => toWork(value, name))
    })
  return keptUnder
}
