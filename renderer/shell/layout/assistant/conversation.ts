import { parseJson } from '@/utils/foreignData'
import { readLocal, writeLocal } from '@/utils/localStore'
import type { AssistantStreamEvent, HistoryEntry, RelatedPage } from './stream'

export interface AssistantMessage extends HistoryEntry {
  /** The answer is still arriving. */
  streaming?: boolean
  /** The answer failed; `content` says why. */
  error?: boolean
  navigateTo?: string
  buttonText?: string
  related?: RelatedPage[] | null
}

const STORAGE_KEY = 'ai_assistant_messages_v1'
const STORED_MESSAGES = 20

/** An answer that was cut off when the program closed counts as finished. */
export function readConversation(): AssistantMessage[] {
  const stored = parseJson(readLocal(STORAGE_KEY) ?? '')
  return Array.isArray(stored) ? stored.map(message => ({ ...message, streaming: false })) : []
}

export const storeConversation = (messages: readonly AssistantMessage[]) =>
  writeLocal(STORAGE_KEY, JSON.stringify(messages.slice(-STORED_MESSAGES)))

export const forgetConversation = () => writeLocal(STORAGE_KEY, null)

/** The conversation so far as the server gets it, without failed answers. */
export const historyOf = (messages: readonly AssistantMessage[]): HistoryEntry[] =>
  messages.filter(({ error, content }) => !error && content).map(({ role, content }) => ({ role, content }))

/** The conversation after the next event of the answer that is arriving. */
export function applyEvent(messages: AssistantMessage[], event: AssistantStreamEvent): AssistantMessage[] {
  const answer = messages.at(-1)
  return answer?.role === 'assistant' ? [...messages.slice(0, -1), applied(answer, event)] : messages
}

function applied(answer: AssistantMessage, event: AssistantStreamEvent): AssistantMessage {
  switch (event.type) {
    case 'token':
      return { ...answer, content: answer.content + (event.content ?? '') }
    case 'done': {
      const { navigateTo, buttonText, related } = event
      return { ...answer, content: event.answer || answer.content, streaming: false, navigateTo, buttonText, related }
    }
    case 'error':
      return { ...answer, content: event.content || 'Bilinmeyen hata', streaming: false, error: true }
    default:
      return answer
  }
}
