import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useCallback, useState } from 'react'
import {
  type QuoteComparison,
  quoteComparisonQuery,
  quoteRequestsApi,
  type SelectedLine,
} from '@/services/api/quoteRequests'
import { factsIn } from '@/ui/seenFacts'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import {
  isSameSelection,
  mergeSelection,
  type Selection,
  savedSelection,
  summarizeSelection,
  toSelectedLines,
} from './selection'

interface Choice {
  /** The offers among which the selection was made. */
  offers: QuoteComparison
  selection: Selection
  /** The selection of the last save, until the offers have been fetched again. */
  tried?: Selection
}

const NOTHING: Choice = { offers: { suppliers: [], products: [] }, selection: new Map() }

interface Options {
  /** The offers are only fetched while this is true. */
  enabled?: boolean
  /** The text of the toast after the purchase quotes were made. */
  done: (quoteNo: string | undefined) => string
  onBought?: () => void
}

/** The offers for a request, the selection among them, and the writes that save it or make purchase quotes of it. */
export function useOfferSelection(requestId: string, { enabled, done, onBought }: Options) {
  const queryClient = useQueryClient()
  const comparisonQuery = quoteComparisonQuery(requestId)
  const query = useQuery({ ...comparisonQuery, enabled })
  const data = query.isFetchedAfterMount ? query.data : undefined
  const [{ offers, selection, tried }, choose] = useState(NOTHING)
  const [isBought, setBought] = useState(false)
  const chosenIn = (now: QuoteComparison) => mergeSelection(selection, offers, now, tried)
  if (data && data !== offers) choose({ offers: data, selection: chosenIn(data) })
  const saved = savedSelection(offers)
  const lines = toSelectedLines(selection)
  /** Must be a stable function: otherwise each click renders every row. */
  const change = useCallback(
    (changed: (before: Selection) => Selection) =>
      choose(before => ({ ...before, selection: changed(before.selection) })),
    [],
  )
  const markSaved = useUnsavedChanges(!isBought && !isSameSelection(selection, saved) && lines)
  const save = useWrite({
    async send() {
      const now = await queryClient.fetchQuery({ ...comparisonQuery, staleTime: 0 })
      const merged = toSelectedLines(chosenIn(now))
      choose(before => ({ ...before, tried: before.selection }))
      await quoteRequestsApi.selectLines(requestId, merged)
      return merged
    },
    changes: ['documents'],
    done: 'Seçimler kaydedildi',
    failed: 'Seçim başarısız',
    onDone: markSaved,
  })
  const buy = useWrite({
    async send(lines: SelectedLine[], { idempotencyKey }) {
      // The server buys the saved selection, which must be the one on the screen.
      const now = queryClient.getQueryData(comparisonQuery.queryKey)
      if (!now || !isSameSelection(selection, savedSelection(now))) await quoteRequestsApi.selectLines(requestId, lines)
      return quoteRequestsApi.createPurchaseQuote(requestId, idempotencyKey)
    },
    seen: factsIn(comparisonQuery, now => summarizeSelection(now, chosenIn(now)).groups),
    changes: ['documents'],
    done: answer => done(answer?.quoteNo),
    failed: 'Alış teklifi oluşturulamadı',
    onClose() {
      setBought(true)
      onBought?.()
    },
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
    save: () => save.run(undefined),
    buy: () => buy.run(lines),
  }
}

export type OfferSelection = ReturnType<typeof useOfferSelection>
