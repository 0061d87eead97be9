import { createContext } from 'react'

/**
 * Reads the record that is being edited once more. When it answers, the form has been drawn with the record as it is now.
 * None for what is new, and inside a further dialog, which is about something else. A text that it answers says why the
 * form isn't sent yet.
 */
export const RecordReading = createContext<(() => Promise<string | undefined>) | null>(null)
