import { createContext } from 'react'

/** After 'unchanged' the form is sent as it stands; after 'changed' it isn't sent until the next press. */
export type ReadOutcome = 'read' | 'unchanged' | 'changed'

/**
 * Fetches the edited record once more. Resolves when the form has been rendered with the current record. Null for a new
 * record, and inside a further dialog, which is about something else.
 */
export const RecordReading = createContext<(() => Promise<ReadOutcome>) | null>(null)
