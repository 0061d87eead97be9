import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react'

interface MessageLogProps<Message> {
  /** The oldest first. */
  messages: readonly Message[]
  /** Renders one message. Should return a memoised component: otherwise a new message renders all others again. */
  children: (message: Message) => ReactNode
  empty: string
  /** Stands above the oldest message, such as a button that loads older ones. */
  above?: ReactNode
}

/** A conversation that scrolls to each new message, and stays where it is when older ones are put before the rest. */
export function MessageLog<Message extends { id: string }>(props: MessageLogProps<Message>) {
  const { messages, children, empty, above } = props
  const log = useRef<HTMLDivElement>(null)
  const pixelsToEnd = useRef(0)
  const firstId = messages[0]?.id
  const lastId = messages.at(-1)?.id
  // biome-ignore lint/correctness/useExhaustiveDependencies: other messages than before stand in front
  useLayoutEffect(() => {
    // The browser keeps the scroll position by itself, but not at the very top, where the button for older messages is.
    if (log.current) log.current.scrollTop = log.current.scrollHeight - pixelsToEnd.current
  }, [firstId])
  useEffect(() => {
    if (lastId) log.current?.scrollTo({ top: log.current.scrollHeight })
  }, [lastId])
  return (
    <div
      ref={log}
      role="log"
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
      tabIndex={0}
      className="min-h-0 flex-1 space-y-2 overflow-y-auto p-3"
      onScroll={({ currentTarget: { scrollHeight, scrollTop } }) => {
        pixelsToEnd.current = scrollHeight - scrollTop
      }}
    >
      {above}
      {messages.length === 0 && <p className="p-6 text-center text-faint">{empty}</p>}
      {messages.map(message => (
        // Messages out of sight cost no layout: a log may hold thousands of them.
        <div key={message.id} className="[contain-intrinsic-size:auto_4rem] [content-visibility:auto]">
          {children(message)}
        </div>
      ))}
    </div>
  )
}
