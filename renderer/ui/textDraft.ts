import { createStore } from 'zustand'
import { beginsAnewWhen, type Tried } from './tries'

/** What somebody is writing in one conversation, for `keptForSession`: others are looked at in between. */
export const createTextDraft = () =>
  beginsAnewWhen(
    ({ text }) => text.trim() === '',
    createStore<{ text: string } & Tried>(() => ({ text: '' })),
  )

type TextDraft = ReturnType<typeof createTextDraft>

/** What was typed while a message was on its way stays. */
export function emptySent(draft: TextDraft, sent: string) {
  if (draft.getState().text.trim() === sent) draft.setState({ text: '' })
}
