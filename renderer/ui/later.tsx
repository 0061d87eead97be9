import { type ComponentType, useLayoutEffect, useState } from 'react'

/** Every component that `later` has made. More join while files are read. */
export const laterParts: { ahead: () => Promise<void> }[] = []

/**
 * A component whose file is read when it first shows, or before: by `ahead`. React's own `lazy` draws nothing new for
 * 300 ms after a placeholder, and never reads a file again that it couldn't read.
 */
export function later<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
  Placeholder?: ComponentType,
) {
  let Part: ComponentType<Props> | undefined
  const ahead = async () => {
    Part ??= (await load()).default
  }
  function Later(props: Props) {
    const [isThere, draw] = useState(Part !== undefined)
    useLayoutEffect(() => {
      // Not whether it is there by now: it may have been read since this was drawn.
      if (isThere) return
      const fail = (reason: unknown) =>
        // Thrown while drawing, it reaches the boundary around the component.
        draw(() => {
          throw reason
        })
      ahead().then(() => draw(true), fail)
    }, [isThere])
    if (Part) return <Part {...props} />
    if (!Placeholder) return null
    return (
      // Most files are there before anybody would see it.
      <div className="transition-[visibility] delay-200 duration-0 starting:invisible">
        <Placeholder />
      </div>
    )
  }
  const part = Object.assign(Later, { ahead })
  laterParts.push(part)
  return part
}
