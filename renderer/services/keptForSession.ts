import { foundStores, type KeptStore, keepStore } from './offline/keptStores'
import { onUserLeft } from './session'

const unsent = new Set<() => boolean>()

/** Whether a cart or a half-filled form waits somewhere, also on a page that doesn't show. */
export const hasUnsentWork = () => [...unsent].some(isWaiting => isWaiting())

/** For a screen whose work belongs to its branch, such as the payment of a bill. Answers how to end that. */
export function holdBranch() {
  const isWaiting = () => true
  unsent.add(isWaiting)
  return () => {
    unsent.delete(isWaiting)
  }
}

interface OnDisk<Value> {
  /** Unlike any other name. */
  as: string
  storeOf: (value: Value) => KeptStore
}

/**
 * What somebody is in the middle of, such as a cart or a half-filled form: whoever looks at another page finds it again.
 * It goes when they sign out, and when another person or business comes. After a session that the server ended, the same
 * person finds it. Answers what is kept under a name, made by `create` for the first who asks:
 *
 *     const cartOf = keptForSession(() => createStore<Cart>(() => EMPTY))
 *     const cart = useStore(cartOf(tableId))
 *
 * What belongs to the branch that it was begun in says with `isUnsent` whether somebody still has to send it. With `onDisk`
 * its store is also there again after the program has ended, however it did.
 */
export function keptForSession<Value extends object>(
  create: () => Value,
  isUnsent?: (value: Value) => boolean,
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
      keepStore(`${as}:${name}`, storeOf(value), found => {
        const looked = found ? create() : value
        if (found) storeOf(looked).setState(found)
        return isUnsent?.(looked) ?? false
      })
    }
    return value
  }
  if (isUnsent)
    unsent.add(() => {
      // Since the program started, nobody may have looked at them.
      if (onDisk) for (const name of foundStores(`${onDisk.as}:`)) keptUnder(name)
      return [...kept.values()].some(isUnsent)
    })
  return keptUnder
}
