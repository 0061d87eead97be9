/**
 * Makes an object throw, and name itself, when the program asks for something that this stand-in doesn't have: a
 * missing piece must not pass for a working one.
 */
export function strict<T extends object>(name: string, target: T): T {
  const parent: object = Object.getPrototypeOf(target)
  const guard = new Proxy(parent, {
    get(_, key, receiver) {
      // `await` reads `then` of every object, and `JSON.stringify` reads `toJSON`.
      if (typeof key === 'symbol' || key in parent || key === 'then' || key === 'toJSON')
        return Reflect.get(parent, key, receiver)
      throw new Error(`The desktop stand-in has no ${name}.${key}`)
    },
  })
  return Object.setPrototypeOf(target, guard)
}
