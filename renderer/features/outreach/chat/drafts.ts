import { keptForSession } from '@/services/keptForSession'
import { createTextDraft } from '@/ui/textDraft'

/** What an administrator is writing, for each session. */
export const chatDraft = keptForSession(createTextDraft)
