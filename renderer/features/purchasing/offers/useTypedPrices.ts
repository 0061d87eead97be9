import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import {
  quoteComparisonQuery,
  type SupplierQuote,
  supplierQuoteQuery,
  supplierQuotesApi,
} from '@/services/api/quoteRequests'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { failureWithText, serverErrorText } from '@/utils/apiErrors'
import { shownLine, type TypedLines, toStoredLine, withoutStored, withTried } from './offerLines'

const NOTHING: TypedLines = new Map()
const FAILED = 'Kayıt başarısız'

interface Saving {
  offers: readonly SupplierQuote[]
  next?: () => void
}

/** The prices that are typed into the offers for a request. They stay typed until they are saved. */
export function useTypedPrices(requestId: string, offers: readonly SupplierQuote[]) {
  const queryClient = useQueryClient()
  const [typed, setTyped] = useState(NOTHING)
  useUnsavedChanges(typed.size > 0)
  const typedIds = new Set([...typed.values()].map(({ offerId }) => offerId))
  const unsaved = offers.filter(({ id }) => typedIds.has(id))

  /** Merges the typed prices into the newest offer, because a colleague may have priced other lines. */
  async function saveOffer({ id, supplierName }: SupplierQuote) {
    const query = supplierQuoteQuery(id)
    try {
      const offer = await queryClient.fetchQuery(query)
      const before = offer.lines ?? []
      const prices = before.map(line => toStoredLine(line.id, shownLine(line, typed.get(line.id))))
      setTyped(now => withTried(now, id))
      await supplierQuotesApi.updateLines(id, prices)
      const lines = before.map((line, index) => ({ ...line, ...prices[index] }))
      queryClient.setQueryData(query.queryKey, { ...offer, lines })
      setTyped(now => withoutStored(now, lines))
    } catch (error) {
      throw failureWithText(error, `${supplierName}: ${serverErrorText(error, FAILED)}`)
    }
  }

  const write = useWrite({
    async send(saving: Saving) {
      for (const offer of saving.offers) await saveOffer(offer)
    },
    changes: ['documents'],
    done: 'Fiyatlar kaydedildi',
    failed: FAILED,
    onDone: (_, { next }) => next?.(),
  })

  return {
    typed,
    onType: setTyped,
    isSaving: write.isPending,
    /** Saves an offer, and every other one with typed prices. */
    save: (shown: SupplierQuote) => write.run({ offers: [...new Set([shown, ...unsaved])] }),
    /** Opens a dialog that reads the comparison, once all typed prices are saved. */
    saveBefore(open: () => void) {
      const next = () => {
        // Otherwise the dialog would begin with the prices that were compared last.
        queryClient.removeQueries(quoteComparisonQuery(requestId))
        open()
      }
      if (unsaved.length > 0) write.run({ offers: unsaved, next })
      else next()
    },
  }
}

export type TypedPrices = ReturnType<typeof useTypedPrices>
