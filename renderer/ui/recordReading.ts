import { createContext } from 'react'
import type { SeenFacts } from './seenFacts'

/** Connects an `EditedRecord` with the form in it. */
interface OpenedRecord {
  /** Fetches the edited record once more. Resolves when the form has been rendered with the current record. */
  readAgain?: () => Promise<unknown>
  /** The figures on which the user decides, for `useWrite`, and the record in which the dialog shows them. */
  decision?: SeenFacts<unknown> & { record: unknown }
}

/** Null for a new record, and inside a further dialog, which is about something else. */
export const RecordReading = createContext<OpenedRecord | null>(null)
