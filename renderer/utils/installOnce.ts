import { errorSummary } from './errorSummary'

/**
 * A repair of the page's own objects, at most once on each: installing again replaces what is there, also after this
 * module itself was loaded anew. Start-up goes on without a repair that fails.
 */
export function installOnce(target: object, name: string, warning: string, install: () => () => void): () => void {
  const key = Symbol.for(name)
  try {
    Reflect.get(target, key)?.()
    const remove = install()
    const uninstall = () => {
      remove()
      if (Reflect.get(target, key) === uninstall) Reflect.deleteProperty(target, key)
    }
    Object.defineProperty(target, key, { value: uninstall, configurable: true })
    return uninstall
  } catch (error) {
    console.warn(warning, errorSummary(error))
    return () => {}
  }
}
