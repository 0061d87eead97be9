/*
 * Shows one cancellation request in the colour of its status and, for a pending incoming one,
 * takes the answer in two steps. A button only records which answer was chosen, which opens the
 * question; confirming it sends the answer. The panel keeps no copy of the request, so a new
 * status shows once the parent passes a changed one.
 */
import { useState } from 'react'
import type { InvoiceCancellationRequest } from '@/services/api/invoices'
import { CancellationStatus } from '@/services/enums/documents'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { type BadgeTone, ToneDot, toneClass } from '@/ui/ToneBadge'
import { formatTurkeyDay } from '@/utils/days'
import { useRequestAnswer } from './useInvoiceWrites'

/**
 * Statuses without an entry, such as Rejected, get red from the fallback where the tone is read.
 */
const TONES: Partial<Record<CancellationStatus, BadgeTone>> = {
  [CancellationStatus.Pending]: 'amber',
  [CancellationStatus.Approved]: 'green',
}

/** The state of a request to cancel an invoice, with buttons to answer it if it is this business's turn. */
export function RequestPanel({ request }: { request: InvoiceCancellationRequest }) {
  // Holds both whether the question is open and which answer it asks about. Null means closed.
  const [answering, setAnswering] = useState<'approve' | 'refuse' | null>(null)
  const answer = useRequestAnswer()
  const tone = TONES[request.statusValue] ?? 'red'
  return (
    <section className={`rounded-md px-4 py-3 ${toneClass(tone)}`}>
      <p className="flex items-center gap-2 font-semibold">
        <ToneDot tone={tone} />
        {request.requestType} - {request.status}
      </p>
      {request.requesterTenantName && <p>Talep Eden: {request.requesterTenantName}</p>}
      {request.requesterNote && <p>Not: {request.requesterNote}</p>}
      {request.approverNote && <p>Yanıt: {request.approverNote}</p>}
      <p className="text-sm">{formatTurkeyDay(request.requestDate)}</p>
      {request.statusValue === CancellationStatus.Pending && request.isIncoming && (
        <div className="mt-3 flex gap-2">
          <Button size="sm" disabled={answer.isPending} onClick={() => setAnswering('approve')}>
            Onayla
          </Button>
          <Button size="sm" look="secondary" disabled={answer.isPending} onClick={() => setAnswering('refuse')}>
            Reddet
          </Button>
        </div>
      )}
      {answering && (
        <ConfirmDialog
          type="warning"
          title="İptal/İade Talebi"
          message={`Bu iptal/iade talebini ${answering === 'approve' ? 'onaylamak' : 'reddetmek'} istiyor musunuz?`}
          confirmText={answering === 'approve' ? 'Onayla' : 'Reddet'}
          onConfirm={() => {
            // The question closes without waiting for the server. Meanwhile answer.isPending keeps
            // both buttons disabled, so no second answer can be started from here.
            answer.run({ requestId: request.id, isApproved: answering === 'approve' })
            setAnswering(null)
          }}
          onClose={() => setAnswering(null)}
        />
      )}
    </section>
  )
}
