import { createContext } from 'react'

/** After 'unchanged' the form is sent as it stands; after 'changed' it isn't sent until the next press. */
export type ReadOutcome = 'read' | 'unchanged' | 'changed'

/**
 * Reads the record that is being edited once more. When it answers, the form has been drawn with the record as it is now.
 * Null for a new record, and inside a further dialog, which is about something else.
 */
export const RecordReading = createContext<(() => Promise<ReadOutcome>) | null>(null)
