import { createStore } from 'zustand'
import { keptForSession } from '@/services/keptForSession'
import { forgetTriesWhen, type Tried } from './tries'

const createTextDraft = () =>
  forgetTriesWhen(
    ({ text }) => text.trim() === '',
    createStore<{ text: string } & Tried>(() => ({ text: '' })),
  )

type TextDraft = ReturnType<typeof createTextDraft>

/** Drafts by the id of their conversation. `work` names the page on which they are written, as the menu does. */
export const keptTextDrafts = (work: { title: string; page: string }) =>
  keptForSession(createTextDraft, draft => draft.getState().text.trim() !== '' && work)

/** Removes the sent text from its draft. Text that was typed behind it meanwhile stays. */
export function emptySent(draft: TextDraft, sent: string) {
  const text = draft.getState().text.trimStart()
  if (text.startsWith(sent)) draft.setState({ text: text.slice(sent.length).trimStart() })
}
