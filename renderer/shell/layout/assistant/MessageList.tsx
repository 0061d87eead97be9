/*
 * Shows the conversation as bubbles, or a welcome with sample questions while it is empty. It
 * keeps no messages itself: clicks go up through `onAsk` and `onOpenPage`, and the result comes
 * back as new props. A bubble shows its text while it is still arriving, but its page links only
 * once it is complete. `IfCanOpen` wraps each of those links, so that the user's rights decide
 * which of them appear.
 */
import { ArrowRight, Sparkles } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { Button } from '@/ui/Button'
import { IfCanOpen } from '@/ui/pageAccess'
import type { AssistantMessage } from './conversation'

/**
 * A click sends the text exactly as it stands. The texts are React keys, so they must differ, and
 * the tests find some of them by their wording.
 */
const EXAMPLES = [
  'Yeni randevu nasıl oluştururum?',
  'Stok girişi nasıl yapılır?',
  'Müşteri eklemek istiyorum',
  'Satış faturası nasıl kesilir?',
  'Aylık ciro raporunu nereden alırım?',
  'Kampanya oluşturmak istiyorum',
]

interface MessageListProps {
  messages: readonly AssistantMessage[]
  isLoading: boolean
  onAsk: (question: string) => void
  onOpenPage: (route: string) => void
}

/** The conversation, always scrolled to its end. An empty one suggests questions. */
export function MessageList({ messages, isLoading, onAsk, onOpenPage }: MessageListProps) {
  // Marks the end with an empty element after the last bubble.
  const end = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: it scrolls because these have changed
  useEffect(() => {
    // An empty conversation is not scrolled, so the welcome shows from its top. The effect
    // compares `messages` by reference, so the view follows a growing answer only if each piece
    // arrives in a new array.
    if (messages.length > 0) end.current?.scrollIntoView({ block: 'end' })
  }, [messages, isLoading])
  // The index can be the key as long as messages are only appended or cleared together. Removing
  // one from the middle would shift the others onto the wrong bubbles.
  return (
    <div role="log" aria-busy={isLoading} className="min-h-0 flex-1 space-y-3 overflow-y-auto p-4">
      {messages.length === 0 && <Welcome onAsk={onAsk} />}
      {messages.map((message, index) => (
        <Bubble key={index} message={message} onOpenPage={onOpenPage} />
      ))}
      <div ref={end} />
    </div>
  )
}

/**
 * A click asks directly and bypasses the text field, so a draft there remains.
 */
function Welcome({ onAsk }: Pick<MessageListProps, 'onAsk'>) {
  return (
    <div className="space-y-3 text-center">
      <span className="mx-auto flex size-12 items-center justify-center rounded-full bg-accent-soft text-accent-ink">
        <Sparkles className="size-6" aria-hidden />
      </span>
      <p className="font-semibold text-lg">Merhaba!</p>
      <p className="text-muted">Uygulamada bir şey yapmak istiyorsanız size adım adım anlatabilirim.</p>
      <p className="pt-2 text-faint text-xs">Örnek sorular</p>
      {EXAMPLES.map(question => (
        <button
          key={question}
          type="button"
          className="block w-full rounded-md border border-line px-3 py-2 text-left text-sm hover:bg-sunken"
          onClick={() => onAsk(question)}
        >
          {question}
        </button>
      ))}
    </div>
  )
}

function Bubble({ message, onOpenPage }: { message: AssistantMessage } & Pick<MessageListProps, 'onOpenPage'>) {
  // `related` can be null as well as missing, so it is tested before it is mapped.
  const { role, content, streaming, error, navigateTo, buttonText, related } = message
  // The role is checked first, so `error` changes the colour only of bubbles that aren't the
  // user's.
  const look =
    role === 'user' ? 'ml-auto bg-accent text-on-accent' : error ? 'bg-red-soft text-red-ink' : 'bg-sunken text-ink'
  // A streaming answer without text shows 'Düşünüyor...', and with its first text a blinking
  // cursor follows the words instead. The button's text falls back to 'Sayfaya Git' for an empty
  // string too.
  return (
    <div className={`w-fit max-w-[85%] space-y-2 whitespace-pre-wrap break-words rounded-lg px-3 py-2 ${look}`}>
      <p>
        {content || (streaming && 'Düşünüyor...')}
        {streaming && content && (
          <span className="ml-0.5 inline-block h-4 w-0.5 animate-pulse bg-current align-middle" />
        )}
      </p>
      {!streaming && navigateTo && (
        <IfCanOpen page={navigateTo}>
          <Button size="sm" onClick={() => onOpenPage(navigateTo)}>
            {buttonText || 'Sayfaya Git'}
            <ArrowRight className="size-4" aria-hidden />
          </Button>
        </IfCanOpen>
      )}
      {!streaming && related && (
        // Hidden with its heading if the user may open none of the pages.
        <div className="hidden text-sm has-[button]:block">
          <p className="text-faint">İlgili sayfalar:</p>
          {related.map(({ route, label }) => (
            <IfCanOpen key={route} page={route}>
              <button type="button" className="block text-accent-ink hover:underline" onClick={() => onOpenPage(route)}>
                → {label}
              </button>
            </IfCanOpen>
          ))}
        </div>
      )}
    </div>
  )
}
