import { useQuery } from '@tanstack/react-query'
import { useCallback, useMemo, useState } from 'react'
import { quoteComparisonQuery, quoteRequestsApi, type SelectedLine } from '@/services/api/quoteRequests'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { isSameSelection, type Selection, savedSelection, toSelectedLines } from './selection'

const NOTHING: Selection = new Map()

interface Options {
  /** The offers are read while somebody compares them. */
  enabled?: boolean
  /** Of the toast after the purchase quotes were made. */
  done: (quoteNo: string | undefined) => string
  onBought?: () => void
}

/** The offers for a request, what is chosen of them, and the purchase quotes made of that. */
export function useOfferSelection(requestId: string, { enabled, done, onBought }: Options) {
  const query = useQuery({ ...quoteComparisonQuery(requestId), enabled })
  const data = query.isFetchedAfterMount ? query.data : undefined
  const saved = useMemo(() => (data ? savedSelection(data) : NOTHING), [data])
  const [chosen, setChosen] = useState<Selection | null>(null)
  const [isBought, setBought] = useState(false)
  // What the server has is where the choice begins. Later answers don't undo what was chosen since.
  if (data && !chosen) setChosen(saved)
  const selection = chosen ?? NOTHING
  const lines = toSelectedLines(selection)
  /** Stays the same function, so that a click draws one row only. */
  const change = useCallback(
    (changed: (before: Selection) => Selection) => setChosen(before => changed(before ?? NOTHING)),
    [],
  )
  const markSaved = useUnsavedChanges(chosen !== null && !isBought && !isSameSelection(selection, saved) && lines)
  const save = useWrite({
    send: (lines: SelectedLine[]) => quoteRequestsApi.selectLines(requestId, lines),
    changes: ['documents'],
    done: 'Seçimler kaydedildi',
    failed: 'Seçim başarısız',
    onDone: (_, sent) => markSaved(sent),
  })
  const buy = useWrite({
    async send(lines: SelectedLine[], { idempotencyKey }) {
      // The server buys what it has saved, which must be what is seen here.
      if (!isSameSelection(selection, saved)) await quoteRequestsApi.selectLines(requestId, lines)
      return quoteRequestsApi.createPurchaseQuote(requestId, idempotencyKey)
    },
    changes: ['documents'],
    done: answer => done(answer?.quoteNo),
    failed: 'Alış teklifi oluşturulamadı',
    onDone: () => setBought(true),
    onClose: onBought,
  })
  return {
    comparison: { ...query, data },
    selection,
    change,
    hasSaved: saved.size > 0,
    isEmpty: lines.length === 0,
    isBought,
    isSaving: save.isPending,
    isBuying: buy.isPending,
    save: () => save.run(lines),
    buy: () => buy.run(lines),
  }
}

export type OfferSelection = ReturnType<typeof useOfferSelection>
