import { quotesApi } from '@/services/api/quotes'
import type { QuoteStatus } from '@/services/enums/documents'
import type { SeenFacts } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { quoteErrorText } from './quoteRules'

interface QuoteWriteOptions {
  /** The state of the quote that is deleted or gets another status. */
  seen: SeenFacts<{ id: string }>
  /** Gets the id of the copy, which the user now edits. */
  onCopied: (quoteId: string) => void
  onDeleted: () => void
}

/** The writes that need no further input, for a quote's row and its detail. */
export function useQuoteWrites({ seen, onCopied, onDeleted }: QuoteWriteOptions) {
  const options = { changes: ['documents'], errorText: quoteErrorText } as const
  const copy = useWrite({
    ...options,
    send: (id: string, { idempotencyKey }) => quotesApi.duplicate(id, idempotencyKey),
    done: ({ quoteNo = '' }) => `Teklif kopyalandı: ${quoteNo}`,
    failed: 'Teklif kopyalanamadı',
    onDone: ({ quoteId }) => quoteId && onCopied(quoteId),
  })
  const remove = useWrite({
    ...options,
    send: ({ id }: { id: string }) => quotesApi.delete(id),
    seen,
    done: 'Teklif silindi',
    failed: 'Teklif silinemedi',
    onClose: onDeleted,
  })
  const changeStatus = useWrite({
    ...options,
    send: ({ id, status }: { id: string; status: QuoteStatus }) => quotesApi.updateStatus(id, status),
    seen,
    done: 'Durum güncellendi',
    failed: 'Durum güncellenemedi',
  })
  return { copy, remove, changeStatus }
}

export type QuoteWrites = ReturnType<typeof useQuoteWrites>
