import { createStore } from 'zustand'
import type { StagedSupportAttachment } from '@/services/api/supportTickets'
import { keptForSession } from '@/services/keptForSession'

const NOTHING: { text: string; isNote: boolean; files: readonly StagedSupportAttachment[] } = {
  text: '',
  isNote: false,
  files: [],
}

/** The reply that somebody is writing to a ticket: begun in the quick view, it goes on on the ticket's page. */
export const replyDraft = keptForSession(() => createStore(() => NOTHING))
