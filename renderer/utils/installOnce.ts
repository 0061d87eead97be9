import { errorSummary } from './errorSummary'

/**
 * Installs a fix on a global object, at most once: installing again replaces the earlier one, even after this module
 * was reloaded. Start-up goes on without a fix that can't be installed.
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
