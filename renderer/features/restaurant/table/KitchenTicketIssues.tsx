/*
 * Lists the kitchen print issues it is given, one row each, with a button to print the ticket
 * again and one to dismiss the warning. The rows run the writes themselves and report how a
 * reprint ended to the list, which remembers it by order id. That memory only decides the wording
 * of the print button. Both writes name 'guests' as the data they change.
 */
import { useState } from 'react'
import { dismissQrKitchenPrintIssue, reprintQrKitchenTicket } from '@/alerts/qr/claims'
import {
  CANCELLED_ISSUE_TEXT,
  type KitchenPrintIssue,
  kitchenPrintIssueText,
  notifyDismissalOutcome,
  notifyReprintOutcome,
  RETRY_LABEL,
} from '@/alerts/qr/issues'
import { Button } from '@/ui/Button'
import { useWrite } from '@/ui/useWrite'

/** Guests' orders whose kitchen ticket is missing, or may be. */
export function KitchenTicketIssues({ issues }: { issues: readonly KitchenPrintIssue[] }) {
  // By order id. Held here, because a ticket's row disappears during a reprint and comes back if that fails.
  const [hasFailed, setFailed] = useState<Record<string, boolean>>({})
  // This return must stay below the hook, because React needs the same hooks to run in every
  // render, also in one with an empty list.
  if (issues.length === 0) return null
  return (
    <section aria-label="QR Mutfak Fişi" className="rounded-lg border border-amber/40 bg-amber-soft p-4">
      <h2 className="mb-2 font-semibold text-amber-ink">QR Mutfak Fişi ({issues.length})</h2>
      <ul className="space-y-2">
        {issues.map(issue => (
          <TicketIssue
            key={issue.qrOrderId}
            issue={issue}
            hasFailed={hasFailed[issue.qrOrderId]}
            onTried={isFailure => setFailed(known => ({ ...known, [issue.qrOrderId]: isFailure }))}
          />
        ))}
      </ul>
    </section>
  )
}

/** Outcomes without a ticket on paper. The button then offers another try. */
const FAILED_OUTCOMES: readonly string[] = ['no-printer', 'printer-error', 'failed', 'skipped']
const changes = ['guests'] as const

interface TicketIssueProps {
  issue: KitchenPrintIssue
  /**
   * Undefined until a try has been recorded for the order, which counts as not failed.
   */
  hasFailed?: boolean
  onTried: (isFailure: boolean) => void
}

/**
 * A cancelled document has no print button, so its row can only be dismissed. Each of the two
 * writes disables the dismiss button while it runs, and a running dismissal also blocks the print
 * button.
 */
function TicketIssue({ issue, hasFailed, onTried }: TicketIssueProps) {
  const { qrOrderId, reason, documentCancelled } = issue
  const reprint = useWrite<void, Awaited<ReturnType<typeof reprintQrKitchenTicket>>>({
    send: () => reprintQrKitchenTicket(qrOrderId),
    changes,
    failed: 'Mutfak fişi yazdırılamadı',
    onDone(outcome) {
      notifyReprintOutcome(outcome)
      // 'reporting' leaves the stored answer as it was. 'printer-error' is in the list, so it
      // stores true and the button shows RETRY_LABEL. An outcome that is not in the list stores
      // false, which brings back 'Yazdır'.
      if (outcome !== 'reporting') onTried(FAILED_OUTCOMES.includes(outcome))
    },
  })
  const dismissal = useWrite<void, Awaited<ReturnType<typeof dismissQrKitchenPrintIssue>>>({
    send: () => dismissQrKitchenPrintIssue(qrOrderId),
    changes,
    failed: 'Uyarı kapatılamadı',
    onDone: notifyDismissalOutcome,
  })
  return (
    <li className="flex flex-wrap items-center gap-2 rounded-md border border-line bg-raised p-3">
      <p className="mr-auto min-w-0 basis-48">
        {documentCancelled ? CANCELLED_ISSUE_TEXT : kitchenPrintIssueText(reason)}
      </p>
      {!documentCancelled && (
        <Button
          className="min-h-11"
          disabled={dismissal.isPending}
          busy={reprint.isPending && 'Yazdırılıyor...'}
          onClick={() => reprint.run()}
        >
          {hasFailed ? RETRY_LABEL : 'Yazdır'}
        </Button>
      )}
      <Button
        look="secondary"
        className="min-h-11"
        disabled={reprint.isPending || dismissal.isPending}
        onClick={() => dismissal.run()}
      >
        Kapat
      </Button>
    </li>
  )
}
