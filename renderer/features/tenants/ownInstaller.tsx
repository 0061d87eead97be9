import { Check, CircleCheck, Copy, TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { toast } from 'react-hot-toast'
import { Button } from '@/ui/Button'
import { copyToClipboard } from '@/ui/clipboard'
import { useFlash } from '@/ui/useFlash'

// Businesses and resellers can have installers of their own. They are made elsewhere: the cards only say how.

/** Stands for a public name that is missing or that a shell could read as more than a name. */
export const SLUG_PLACE = '<slug>'

/** A business's or reseller's public name, for a command that users copy and for the path of the command's output. */
export const commandSlug = (slug: string | null | undefined) =>
  slug && /^[a-z0-9_][a-z0-9_-]*$/.test(slug) ? slug : SLUG_PLACE

export function ChecklistItem({ isDone, children }: { isDone: boolean; children: ReactNode }) {
  const Icon = isDone ? CircleCheck : TriangleAlert
  return (
    <li className={`flex gap-2 ${isDone ? 'text-green-ink' : 'text-amber-ink'}`}>
      <Icon size={16} aria-hidden className="mt-0.5 shrink-0" />
      <span className="min-w-0 wrap-anywhere">{children}</span>
    </li>
  )
}

interface CommandToRunProps {
  command: string
  /** Text below the command, about its result and its requirements. */
  children: ReactNode
}

export function CommandToRun({ command, children }: CommandToRunProps) {
  const [isCopied, showCopied] = useFlash(2000)
  const copy = async () => {
    if (!(await copyToClipboard(command))) return toast.error('Kopyalama başarısız')
    showCopied()
    toast.success('Komut kopyalandı')
  }
  return (
    <section className="space-y-2 border-line border-t pt-4">
      <h3 className="font-medium">Çalıştırılacak komut</h3>
      <div className="flex items-start gap-2">
        <code className="min-w-0 flex-1 rounded-md bg-sunken px-3 py-2 text-sm wrap-anywhere">{command}</code>
        <Button look="secondary" size="sm" icon={isCopied ? Check : Copy} title="Komutu kopyala" onClick={copy}>
          {isCopied ? 'Kopyalandı' : 'Kopyala'}
        </Button>
      </div>
      {children}
    </section>
  )
}
