import { useCallback, useEffect, useRef, useState } from 'react'
import { onSessionReset } from '@/services/session'
import {
  type AssistantMessage,
  applyEvent,
  forgetConversation,
  historyOf,
  readConversation,
  storeConversation,
} from './conversation'
import { streamAssistantChat } from './stream'

// The next user, or the same one in another business, must not read this conversation.
onSessionReset(forgetConversation)

/** The conversation and the one question that may be under way. */
export function useAssistant() {
  const [messages, setMessages] = useState(readConversation)
  const running = useRef<AbortController>(null)
  const [isLoading, setLoading] = useState(false)

  useEffect(() => storeConversation(messages), [messages])

  const ask = async (text: string) => {
    const question = text.trim()
    if (!question || running.current) return
    const request = new AbortController()
    running.current = request
    setLoading(true)
    const history = historyOf(messages)
    const answer: AssistantMessage = { role: 'assistant', content: '', streaming: true }
    setMessages([...messages, { role: 'user', content: question }, answer])
    await streamAssistantChat(question, history, event => setMessages(list => applyEvent(list, event)), request.signal)
    if (running.current !== request) return
    running.current = null
    setLoading(false)
    // The answer is over, also when the connection closed before its last event.
    setMessages(list => list.map(message => (message.streaming ? { ...message, streaming: false } : message)))
  }

  const clear = useCallback(() => {
    running.current?.abort()
    running.current = null
    setLoading(false)
    setMessages([])
  }, [])
  // An answer that is still arriving would store the conversation again.
  useEffect(() => onSessionReset(clear), [clear])

  return { messages, isLoading, ask, clear }
}
