/*
 * Shows a button at the margin that opens into a chat panel. The widget holds the draft of the
 * question and gets the conversation from `useAssistant`, while `MessageList` and `QuestionField`
 * only display them and call back. A question from either one goes to `ask`, and a page chosen in
 * an answer goes to `openPage`, which navigates and closes the panel. The state sits above the
 * return for the closed panel, so that closing it loses neither the draft nor the messages.
 */
import { LoaderCircle, SendHorizontal, Sparkles, Trash2, X } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useNavigate } from 'react-router'
import { Button, IconButton } from '@/ui/Button'
import { MarginButton, useMarginPanel } from '@/ui/MarginButton'
import { sendOnEnter } from '@/ui/sendOnEnter'
import { useEscapeKey } from '@/ui/useEscapeKey'
import { MessageList } from './MessageList'
import { useAssistant } from './useAssistant'

/** Answers "how do I …" questions and opens the page that an answer is about. */
export function AssistantWidget() {
  const { isOpen, setOpen, close, button, panel } = useMarginPanel()
  // Kept here because `QuestionField` is unmounted with the panel and would lose a half-written
  // question.
  const [question, setQuestion] = useState('')
  const { messages, isLoading, ask, clear } = useAssistant()
  const navigate = useNavigate()
  const openPage = (route: string) => {
    // An answer's '/dashboard' opens '/panel'. Other routes are used as they are, so '/reports'
    // stays '/reports'.
    navigate(route === '/dashboard' ? '/panel' : route)
    setOpen(false)
  }
  // Must stay above the return for the closed panel, since React needs the same hooks in each
  // render.
  useEscapeKey(isOpen, close)
  if (!isOpen) {
    return <MarginButton {...button} place="lower" icon={Sparkles} text="AI Asistan" label="AI Asistanı aç" />
  }
  return (
    <section
      {...panel}
      aria-label="AI Asistan"
      className="absolute bottom-14 left-[calc(var(--floating-dock-inset,0px)+24px)] z-50 flex h-[640px] max-h-[calc(100%-104px)] w-[420px] max-w-[calc(100%-var(--floating-dock-inset,0px)-48px)] flex-col overflow-hidden rounded-lg border border-line bg-raised text-ink shadow-dialog"
    >
      <header className="flex items-center gap-2 border-line border-b px-4 py-3">
        <Sparkles className="size-5 text-accent" aria-hidden />
        <h2 className="flex-1 font-semibold">AI Asistan</h2>
        {messages.length > 0 && <IconButton icon={Trash2} label="Sohbeti temizle" onClick={clear} />}
        <IconButton icon={X} label="Kapat" onClick={close} />
      </header>
      <MessageList messages={messages} isLoading={isLoading} onAsk={ask} onOpenPage={openPage} />
      <QuestionField text={question} onChange={setQuestion} isLoading={isLoading} onAsk={ask} />
    </section>
  )
}

const FOCUS_DELAY_MS = 100

interface QuestionFieldProps {
  text: string
  onChange: (text: string) => void
  isLoading: boolean
  onAsk: (question: string) => void
}

function QuestionField({ text, onChange, isLoading, onAsk }: QuestionFieldProps) {
  const input = useRef<HTMLTextAreaElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the button that sent the question loses the focus
  useEffect(() => {
    // Runs when the panel opens and whenever loading starts or ends. The field takes the focus
    // only if nothing else has it by then, so a user who has moved on to another field is not
    // pulled back.
    const timer = setTimeout(() => {
      if (document.activeElement === document.body) input.current?.focus()
    }, FOCUS_DELAY_MS)
    // If loading changes again or the panel closes within the delay, the pending check is dropped.
    return () => clearTimeout(timer)
  }, [isLoading])
  // Empties the field at once, without waiting for the answer. The button is disabled for a text
  // of spaces only and while an answer is loading.
  const send = () => {
    onAsk(text)
    onChange('')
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
          value={text}
          onChange={event => onChange(event.target.value)}
          onKeyDown={sendOnEnter(send, isLoading)}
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
