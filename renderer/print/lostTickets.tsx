import { toast } from 'react-hot-toast'
import { onSessionReset } from '@/services/session'
import { Button } from '@/ui/Button'
import { showLastingToast } from '@/ui/lastingToast'
import type { PrintOutcome } from './outcomeToasts'

const REASONS = {
  failed: 'yazıcıya ulaşılamadı',
  timeout: 'çıkıp çıkmadığını kontrol edin',
  'printer-error': 'yazıcı ayarları alınamadı',
}
type LostOutcome = keyof typeof REASONS

export const isLost = (outcome: PrintOutcome): outcome is LostOutcome => outcome in REASONS

/** A kitchen ticket that didn't come out, or may not have. */
interface LostTicket {
  /** Table or package, number and printer. */
  name: string
  outcome: LostOutcome
  printAgain: () => unknown
}

const NOTICE_ID = 'lost-kitchen-tickets'
let lost: readonly (LostTicket & { id: string })[] = []

/** Lists the ticket in one notice, which stays until each ticket was printed again or the notice is closed. */
export function noteLostTicket(ticket: LostTicket) {
  lost = [...lost, { ...ticket, id: crypto.randomUUID() }]
  showNotice()
}

function forgetTickets() {
  lost = []
  showNotice()
}
onSessionReset(forgetTickets)

function showNotice() {
  if (lost.length === 0) return toast.remove(NOTICE_ID)
  // At the right end, the buttons would cover those of the page.
  const lines = lost.map(({ id, name, outcome, printAgain }) => (
    <li key={id} className="flex items-center gap-3">
      <Button
        size="sm"
        look="secondary"
        onClick={() => {
          lost = lost.filter(other => other.id !== id)
          showNotice()
          printAgain()
        }}
      >
        Tekrar yazdır
      </Button>
      <span className="min-w-0 flex-1 wrap-anywhere">
        {name}: {REASONS[outcome]}
      </span>
    </li>
  ))
  showLastingToast(<ul className="mt-2 max-h-40 space-y-2 overflow-y-auto">{lines}</ul>, {
    id: NOTICE_ID,
    title: 'Mutfak fişi çıkmadı',
    onClose: forgetTickets,
  })
}
