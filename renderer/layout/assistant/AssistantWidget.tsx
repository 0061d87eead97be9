import { ArrowRight, LoaderCircle, SendHorizontal, Sparkles, Trash2, X } from 'lucide-react'
import { type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { useNavigate } from 'react-router'
import { Button, IconButton } from '@/ui/Button'
import type { AssistantMessage } from './conversation'
import { useAssistant } from './useAssistant'

const EXAMPLES = [
  'Yeni randevu nasıl oluştururum?',
  'Stok girişi nasıl yapılır?',
  'Müşteri eklemek istiyorum',
  'Satış faturası nasıl kesilir?',
  'Aylık ciro raporunu nereden alırım?',
  'Kampanya oluşturmak istiyorum',
]

/** Answers "how do I …" questions and leads to the page it talks about. */
export function AssistantWidget() {
  const [isOpen, setOpen] = useState(false)
  const { messages, isLoading, ask, clear } = useAssistant()
  const navigate = useNavigate()
  const openPage = (route: string) => {
    navigate(route === '/dashboard' ? '/panel' : route)
    setOpen(false)
  }
  const launcher = useRef<HTMLButtonElement>(null)
  const close = () => {
    // The launcher must be there again before it can take the focus.
    flushSync(() => setOpen(false))
    launcher.current?.focus()
  }
  if (!isOpen) {
    return (
      <button
        ref={launcher}
        type="button"
        aria-label="AI Asistanı aç"
        className="absolute bottom-6 left-[calc(var(--floating-dock-inset,0px)+24px)] z-40 flex h-12 items-center gap-2 rounded-full bg-accent px-5 font-medium text-on-accent shadow-raised hover:bg-accent-strong"
        onClick={() => setOpen(true)}
      >
        <Sparkles className="size-5" aria-hidden />
        AI Asistan
      </button>
    )
  }
  return (
    <section
      aria-label="AI Asistan"
      className="absolute bottom-14 left-[calc(var(--floating-dock-inset,0px)+24px)] z-50 flex h-[640px] max-h-[calc(100%-104px)] w-[420px] max-w-[calc(100%-var(--floating-dock-inset,0px)-48px)] flex-col overflow-hidden rounded-lg border border-line bg-raised text-ink shadow-dialog"
    >
      <header className="flex items-center gap-2 border-line border-b px-4 py-3">
        <Sparkles className="size-5 text-accent" aria-hidden />
        <h2 className="flex-1 font-semibold">AI Asistan</h2>
        {messages.length > 0 && <IconButton icon={Trash2} label="Sohbeti temizle" onClick={clear} />}
        <IconButton icon={X} label="Kapat" onClick={close} />
      </header>
      <Conversation messages={messages} isLoading={isLoading} onAsk={ask} onOpenPage={openPage} />
      <QuestionField isLoading={isLoading} onAsk={ask} />
    </section>
  )
}

interface ConversationProps {
  messages: readonly AssistantMessage[]
  isLoading: boolean
  onAsk: (question: string) => void
  onOpenPage: (route: string) => void
}

function Conversation({ messages, isLoading, onAsk, onOpenPage }: ConversationProps) {
  const end = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: it scrolls because these have changed
  useEffect(() => {
    if (messages.length > 0) end.current?.scrollIntoView({ block: 'end' })
  }, [messages, isLoading])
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

function Welcome({ onAsk }: Pick<ConversationProps, 'onAsk'>) {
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

function Bubble({ message, onOpenPage }: { message: AssistantMessage } & Pick<ConversationProps, 'onOpenPage'>) {
  const { role, content, streaming, error, navigateTo, buttonText, related } = message
  const look =
    role === 'user' ? 'ml-auto bg-accent text-on-accent' : error ? 'bg-red-soft text-red-ink' : 'bg-sunken text-ink'
  return (
    <div className={`w-fit max-w-[85%] space-y-2 whitespace-pre-wrap break-words rounded-lg px-3 py-2 ${look}`}>
      <p>
        {content || (streaming && 'Düşünüyor...')}
        {streaming && content && (
          <span className="ml-0.5 inline-block h-4 w-0.5 animate-pulse bg-current align-middle" />
        )}
      </p>
      {!streaming && navigateTo && (
        <Button size="sm" onClick={() => onOpenPage(navigateTo)}>
          {buttonText || 'Sayfaya Git'}
          <ArrowRight className="size-4" aria-hidden />
        </Button>
      )}
      {!streaming && related && related.length > 0 && (
        <div className="text-sm">
          <p className="text-faint">İlgili sayfalar:</p>
          {related.map(({ route, label }) => (
            <button
              key={route}
              type="button"
              className="block text-accent-ink hover:underline"
              onClick={() => onOpenPage(route)}
            >
              → {label}
            </button>
          ))}
        </div>
      )}
    </div>
  )
}

const FOCUS_DELAY_MS = 100

function QuestionField({ isLoading, onAsk }: Pick<ConversationProps, 'isLoading' | 'onAsk'>) {
  const [text, setText] = useState('')
  const input = useRef<HTMLTextAreaElement>(null)
  useEffect(() => {
    if (isLoading) return
    const timer = setTimeout(() => {
      // The field loses the focus while an answer arrives. Who has gone on working elsewhere keeps theirs.
      if (document.activeElement === document.body) input.current?.focus()
    }, FOCUS_DELAY_MS)
    return () => clearTimeout(timer)
  }, [isLoading])
  const send = () => {
    onAsk(text)
    setText('')
  }
  const sendOnEnter = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.shiftKey) return
    event.preventDefault()
    send()
  }
  const Icon = isLoading ? LoaderCircle : SendHorizontal
  return (
    <footer className="border-line border-t p-3">
      <div className="flex items-end gap-2">
        <textarea
          ref={input}
          rows={1}
          aria-label="Sorunuz"
          placeholder="Bir şey sorun..."
          className="min-h-10 flex-1 resize-none rounded-md border border-line-strong bg-surface px-3 py-2"
          disabled={isLoading}
          value={text}
          onChange={event => setText(event.target.value)}
          onKeyDown={sendOnEnter}
        />
        <Button aria-label="Gönder" disabled={isLoading || !text.trim()} onClick={send}>
          <Icon className={`size-5 ${isLoading ? 'animate-spin' : ''}`} aria-hidden />
        </Button>
      </div>
      <p className="mt-2 text-center text-faint text-xs">
        Yanıtlar yapay zekâ tarafından üretilir, eylem yapmadan önce kontrol edin.
      </p>
    </footer>
  )
}
