import { onSessionReset } from './session'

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

/**
 * What somebody is in the middle of, such as a cart or a half-filled form: whoever looks at another page finds it again.
 * It goes when they sign out, and when another person or business comes. Answers what is kept under a name, made by
 * `create` for the first who asks:
 *
 *     const cartOf = keptForSession(() => createStore<Cart>(() => EMPTY))
 *     const cart = useStore(cartOf(tableId))
 *
 * What belongs to the branch that it was begun in says with `isUnsent` whether somebody still has to send it.
 */
export function keptForSession<Value extends object>(create: () => Value, isUnsent?: (value: Value) => boolean) {
  const kept = new Map<string, Value>()
  if (isUnsent) unsent.add(() => [...kept.values()].some(isUnsent))
  onSessionReset(() => kept.clear())
  return (name = ''): Value => {
    const value = kept.get(name) ?? create()
    kept.set(name, value)
    return value
  }
}
