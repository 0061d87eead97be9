import { createStore } from 'zustand'
import { keptForSession } from '@/services/keptForSession'

/** What an administrator is writing, for each session: others are looked at in between. */
export const chatDraft = keptForSession(() => createStore(() => ({ text: '' })))
