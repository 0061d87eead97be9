import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { resultMessage, resultWarning } from '@/features/documentParts/results'
import { documentErrorText } from '@/features/documentParts/rules'
import { eInvoiceApi, eInvoiceErrorText } from '@/services/api/eInvoice'
import { type Invoice, invoicesApi } from '@/services/api/invoices'
import { checkSeen } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { type ErrorText, readApiError } from '@/utils/apiErrors'
import { eInvoiceState } from './invoiceRules'

const CHANGES = ['documents', 'stock', 'money'] as const
const CANCEL_FAILED = 'Fatura iptal edilirken hata oluştu'
const WARNING_MS = 10_000

const requiresApproval = (error: unknown) => readApiError(error).code === 'CANCELLATION_APPROVAL_REQUIRED'

/** Shows no toast for the refusal that leads to a question. */
const cancelErrorText: ErrorText = Object.assign(
  (error: unknown, fallback: string) => documentErrorText(error, fallback),
  {
    show(error: unknown, text: string, id: string) {
      if (!requiresApproval(error)) toast.error(text, { id })
    },
  },
)

interface NeedsApproval {
  invoiceId: string
  /** Why the invoice can't be cancelled at once. */
  reason: string
}

const factsOf = (invoice: Invoice) => [invoice.status, eInvoiceState(invoice) !== null]

/** Cancels an invoice, or sends a request to the linked business if that has to agree. */
export function useInvoiceCancellation() {
  const [needsApproval, setNeedsApproval] = useState<NeedsApproval | null>(null)
  const cancel = useWrite({
    async send(seen: Invoice, { idempotencyKey }) {
      // A colleague may have sent it to the tax administration since the question was opened.
      checkSeen(factsOf(seen), factsOf(await invoicesApi.getById(seen.id)))
      return invoicesApi.cancel(seen.id, idempotencyKey)
    },
    changes: CHANGES,
    done: 'Fatura başarıyla iptal edildi',
    failed: CANCEL_FAILED,
    errorText: cancelErrorText,
    onDone(answer) {
      const warning = resultWarning(answer)
      if (warning) toast(warning, { icon: '⚠️', duration: WARNING_MS })
    },
    onFailed(error, { id }) {
      if (requiresApproval(error)) setNeedsApproval({ invoiceId: id, reason: documentErrorText(error, CANCEL_FAILED) })
    },
  })
  const request = useWrite({
    send: (invoiceId: string, { idempotencyKey }) => invoicesApi.createCancellationRequest(invoiceId, idempotencyKey),
    changes: ['documents'],
    done: answer => resultMessage(answer, 'İptal/iade talebi başarıyla gönderildi.'),
    failed: 'İptal/iade talebi oluşturulamadı.',
    onDone: () => setNeedsApproval(null),
    onFailed: () => setNeedsApproval(null),
  })
  return { cancel, request, needsApproval, giveUp: () => setNeedsApproval(null) }
}

/** The server decides whether the invoice becomes an e-Fatura or an e-Arşiv, and its answer says which. */
export const useSendEInvoice = () =>
  useWrite({
    send: (invoiceId: string, { idempotencyKey }) => eInvoiceApi.sendInvoice(invoiceId, idempotencyKey),
    changes: ['documents'],
    done: ({ isEArchive, eInvoiceNumber }) =>
      `${isEArchive ? 'e-Arşiv' : 'e-Fatura'} başarıyla kesildi. ${eInvoiceNumber ?? ''}`,
    failed: 'e-Fatura kesilirken hata oluştu',
    errorText: eInvoiceErrorText,
  })

/** Imports the invoices that suppliers have sent. */
export const usePullInbox = () =>
  useWrite<void, Awaited<ReturnType<typeof eInvoiceApi.syncInbox>>>({
    send: () => eInvoiceApi.syncInbox(),
    changes: CHANGES,
    done: ({ totalCount = 0 }) =>
      totalCount > 0 ? `${totalCount} fatura senkronize edildi` : 'Senkronizasyon tamamlandı. Yeni fatura bulunamadı.',
    failed: 'e-Fatura çekilirken hata oluştu',
    errorText: eInvoiceErrorText,
  })

interface RequestAnswer {
  requestId: string
  isApproved: boolean
  note?: string
}

/** An approval cancels the invoice for both businesses, and corrects their account balances. */
export const useRequestAnswer = (after?: { onDone: () => void; onClose: () => void }) =>
  useWrite({
    send: ({ requestId, ...answer }: RequestAnswer) => invoicesApi.respondCancellationRequest(requestId, answer),
    changes: CHANGES,
    done: answer => resultMessage(answer, 'Talep yanıtlandı.'),
    failed: 'Talep yanıtlanamadı.',
    ...after,
  })
