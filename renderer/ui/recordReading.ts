import { createContext } from 'react'

/**
 * Reads the record that is being edited once more. When it answers, the form has been drawn with the record as it is now.
 * None for what is new, and inside a further dialog, which is about something else.
 */
export const RecordReading = createContext<(() => Promise<void>) | null>(null)
