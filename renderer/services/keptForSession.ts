import { onSessionReset } from './session'

/**
 * What somebody is in the middle of, such as a cart or a half-filled form: whoever looks at another page finds it again.
 * It goes when they sign out, and when another person or business comes. Answers what is kept under a name, made by
 * `create` for the first who asks:
 *
 *     const cartOf = keptForSession(() => createStore<Cart>(() => EMPTY))
 *     const cart = useStore(cartOf(tableId))
 */
export function keptForSession<Value extends object>(create: () => Value) {
  const kept = new Map<string, Value>()
  onSessionReset(() => kept.clear())
  return (name = ''): Value => {
    const value = kept.get(name) ?? create()
    kept.set(name, value)
    return value
  }
}
