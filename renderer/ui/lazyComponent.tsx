import { type ComponentType, useLayoutEffect, useState } from 'react'

/** Every component that `lazyComponent` has created. Loading a file may add more. */
export const lazyComponents: { preload: () => Promise<void> }[] = []

/**
 * A component whose file is loaded with its first render, or earlier by `preload`. React's own `lazy` shows nothing
 * new for 300 ms after a placeholder, and never retries a file that it couldn't load.
 */
export function lazyComponent<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
  Placeholder?: ComponentType,
) {
  let Part: ComponentType<Props> | undefined
  const preload = async () => {
    Part ??= (await load()).default
  }
  function LazyComponent(props: Props) {
    const [isLoaded, setLoaded] = useState(Part !== undefined)
    useLayoutEffect(() => {
      // Checks the state of this render, not `Part`: the file may have been loaded since.
      if (isLoaded) return
      const fail = (reason: unknown) =>
        // Thrown during a render, the error reaches the `PageErrorBoundary` around the component.
        setLoaded(() => {
          throw reason
        })
      preload().then(() => setLoaded(true), fail)
    }, [isLoaded])
    if (Part) return <Part {...props} />
    if (!Placeholder) return null
    return (
      // The placeholder is invisible at first, because most files are loaded within 200 ms.
      <div className="transition-[visibility] delay-200 duration-0 starting:invisible">
        <Placeholder />
      </div>
    )
  }
  const part = Object.assign(LazyComponent, { preload })
  lazyComponents.push(part)
  return part
}
