import { QueryClient } from '@tanstack/react-query'
import { readApiError, UNREACHABLE_TEXT } from '@/utils/apiErrors'
import type { ReadData, SeenFacts } from './seenFacts'

/** A request that was or may have been carried out. */
interface Step {
  content: string
  /** The facts on the screen when the request was sent, and how often their data had been fetched. */
  screen?: string
  isLost: boolean
}

/** Names the lost connection if the record couldn't be fetched before sending: the caller's text gives no reason. */
const toReadFailure = (error: unknown) =>
  readApiError(error).status ? error : Object.assign(new Error(UNREACHABLE_TEXT), { serverMessage: UNREACHABLE_TEXT })

const factsText = <Input>(seen: SeenFacts<Input>, read: ReadData, input: Input) =>
  JSON.stringify([seen.pick(read, input)])

/**
 * Remembers the data that a user has seen before a press of one write. In a dialog, the first press counts for the data
 * with which it opened. Any other press counts for the data on the screen.
 */
export function createSeenData(client: QueryClient) {
  let openDialogs = 0
  /** The data that count for the next press in a dialog. Undefined without one, and once its request has gone out. */
  let dialogData: QueryClient | undefined
  let lastStep: Step | undefined

  const readScreen: ReadData = queryKey => client.getQueryData(queryKey)
  const readSeen: ReadData = queryKey => dialogData?.getQueryData(queryKey) ?? client.getQueryData(queryKey)

  const screenFor = <Input>(seen: SeenFacts<Input>, input: Input) => {
    const fetches = seen.queryKeys.map(queryKey => client.getQueryState(queryKey)?.dataUpdateCount)
    return `${fetches} ${factsText(seen, readScreen, input)}`
  }

  /** Copies the data on the screen for the open dialog, unless the dialog has begun with earlier data. */
  const noteDialogData = <Input>(seen: SeenFacts<Input> | undefined) => {
    if (!dialogData || !seen) return
    for (const queryKey of seen.queryKeys) {
      const { data, isInvalidated } = client.getQueryState(queryKey) ?? {}
      // After another write of the user, the data on the screen is old until it is fetched again.
      if (!isInvalidated) dialogData.setQueryData(queryKey, (before: unknown) => before ?? data)
    }
  }

  return {
    noteDialogData,

    /** Returns the function to call when the dialog closes. A question may close while the form around it stays open. */
    openDialog() {
      openDialogs++
      dialogData ??= new QueryClient({ defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } } })
      return () => {
        if (--openDialogs === 0) dialogData = undefined
      }
    },

    /**
     * Fetches the facts for this input. Returns whether they have changed since the user saw them, other than by the
     * user's own last step.
     */
    async hasChanged<Input>(seen: SeenFacts<Input>, input: Input, content: string) {
      // The user's own last step, if the screen hasn't been fetched again since.
      const unshown = lastStep?.screen === screenFor(seen, input) ? lastStep : undefined
      // A retry isn't held back: its lost try may itself have changed the facts.
      if (unshown?.isLost && unshown.content === content) return false
      const before = factsText(seen, readSeen, input)
      await seen.refetch(client).catch(error => {
        throw toReadFailure(error)
      })
      // Users know that their last step has changed the facts. An equal request may be a repeated press, so it is compared.
      if (unshown?.isLost === false && unshown.content !== content) return false
      if (factsText(seen, readScreen, input) === before) return false
      dialogData?.clear()
      noteDialogData(seen)
      return true
    },

    /** To be called when a request goes out. Call the returned function with its outcome. */
    beginStep<Input>(seen: SeenFacts<Input> | undefined, input: Input, content: string) {
      dialogData = undefined
      const screen = seen && screenFor(seen, input)
      return (outcome: 'done' | 'lost' | 'nothing') => {
        lastStep = outcome === 'nothing' ? undefined : { content, screen, isLost: outcome === 'lost' }
      }
    },
  }
}
