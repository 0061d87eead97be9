import { createContext } from 'react'

/**
 * After 'read' the form merges its edits into the record and sends them. After 'unchanged' it is sent as it stands.
 * After 'changed' it shows the new figures and waits for another press.
 */
export type ReadOutcome = 'read' | 'unchanged' | 'changed'

/**
 * Fetches the edited record once more. Resolves when the form has been rendered with the current record. Null for a new
 * record, and inside a further dialog, which is about something else.
 */
export const RecordReading = createContext<(() => Promise<ReadOutcome>) | null>(null)
