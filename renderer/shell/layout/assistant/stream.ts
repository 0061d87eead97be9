import { getApiBaseUrl } from '@/services/connection'
import { useAuthStore } from '@/services/session'
import { errorMessageOf } from '@/utils/apiErrors'

export interface RelatedPage {
  route: string
  label: string
}

/** The events that the server sends while it answers. */
export type AssistantStreamEvent =
  | { type: 'token'; content?: string }
  | { type: 'done'; answer?: string; navigateTo?: string; buttonText?: string; related?: RelatedPage[] | null }
  | { type: 'error'; content?: string }

export interface HistoryEntry {
  role: 'user' | 'assistant'
  content: string
}

/**
 * Sends one question and reports the answer piece by piece. Every outcome arrives as an event; an aborted request ends
 * silently. The answer is read as it comes, which the common HTTP client can't do.
 */
export async function streamAssistantChat(
  query: string,
  history: readonly HistoryEntry[],
  onEvent: (event: AssistantStreamEvent) => void,
  signal: AbortSignal,
): Promise<void> {
  try {
    const { token } = useAuthStore.getState()
    const response = await fetch(`${getApiBaseUrl()}/ai/chat`, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
      body: JSON.stringify({ query, history }),
      signal,
    })
    if (!response.ok) {
      const text = await response.text().catch(() => '')
      onEvent({ type: 'error', content: `HTTP ${response.status}: ${text || response.statusText}` })
    } else if (!response.body) {
      onEvent({ type: 'error', content: 'Sunucudan yanıt akışı alınamadı.' })
    } else {
      for await (const event of readEvents(response.body)) onEvent(event)
    }
  } catch (error) {
    if (!signal.aborted) onEvent({ type: 'error', content: errorMessageOf(error) })
  }
}

/** The events of an answer: blocks that end with an empty line, each with its data as JSON. */
export async function* readEvents(body: ReadableStream<Uint8Array>): AsyncGenerator<AssistantStreamEvent> {
  const reader = body.getReader()
  const decoder = new TextDecoder()
  let buffer = ''
  try {
    for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
      buffer += decoder.decode(piece.value, { stream: true })
      const blocks = buffer.split('\n\n')
      buffer = blocks.pop() ?? ''
      for (const block of blocks) {
        const event = parseBlock(block)
        if (event) yield event
      }
    }
  } finally {
    reader.releaseLock()
  }
}

function parseBlock(block: string): AssistantStreamEvent | undefined {
  const data = block
    .split('\n')
    .find(line => line.startsWith('data:'))
    ?.slice('data:'.length)
  try {
    return data?.trim() ? JSON.parse(data) : undefined
  } catch {
    return undefined
  }
}
