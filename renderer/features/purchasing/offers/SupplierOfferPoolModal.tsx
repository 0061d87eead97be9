import { useQuery } from '@tanstack/react-query'
import { Download, FilePlus2, Plus, Table2 } from 'lucide-react'
import { useState } from 'react'
import { DocumentFacts } from '@/features/documentParts/DocumentFacts'
import {
  lastDayOf,
  type QuoteRequest,
  quoteRequestQuery,
  quoteRequestsApi,
  type SupplierQuote,
  supplierQuotesQuery,
} from '@/services/api/quoteRequests'
import { isRequestBoughtQuery } from '@/services/api/quotes'
import { QuoteRequestStatus as Status } from '@/services/enums/purchasing'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { SentFields } from '@/ui/SentFields'
import { useWrite } from '@/ui/useWrite'
import { toTrDateString } from '@/utils/dates'
import { formatTlPrice } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { ComparisonDialog } from '../comparison/ComparisonDialog'
import { useOfferSelection } from '../comparison/useOfferSelection'
import { SaleQuoteFromOffersModal } from '../saleQuote/SaleQuoteFromOffersModal'
import { NewOfferForm } from './NewOfferForm'
import { OfferEditor } from './OfferEditor'
import { OfferStatusBadge } from './OfferStatusBadge'
import { useTypedPrices } from './useTypedPrices'

interface SupplierOfferPoolModalProps {
  requestId: string
  onClose: () => void
}

/** Only in these statuses are there prices for a sale quote. */
const SALE_STATUSES = [Status.Collected, Status.PurchaseQuoted, Status.SaleQuoted]
/** Once there is a sale quote, the state no longer tells whether the goods were bought too. */
const SOLD_STATUSES = [Status.Converted, Status.SaleQuoted]

/** "Tedarikçi Teklif Havuzu": the offers of all suppliers for one request. */
export function SupplierOfferPoolModal({ requestId, onClose }: SupplierOfferPoolModalProps) {
  const request = useQuery(quoteRequestQuery(requestId))
  const offers = useQuery(supplierQuotesQuery(requestId))
  const [selectedId, setSelectedId] = useState<string | null>(null)
  const [open, setOpen] = useState<'newOffer' | 'comparison' | 'saleQuote' | null>(null)
  const close = () => setOpen(null)
  const selection = useOfferSelection(requestId, {
    enabled: open === 'comparison',
    done: () => 'Alış teklifleri oluşturuldu!',
  })
  const collect = useWrite({
    send: (_: undefined, { idempotencyKey }) => quoteRequestsApi.collectOffers(requestId, idempotencyKey),
    changes: ['documents'],
    done: 'Teklifler toplandı! Tedarikçi teklifleri oluşturuldu.',
    failed: 'Teklif toplama başarısız',
  })
  const known = offers.data ?? []
  const prices = useTypedPrices(requestId, known)
  const selected = known.find(({ id }) => id === selectedId)
  const status = request.data?.status
  const isSold = status !== undefined && SOLD_STATUSES.includes(status)
  const bought = useQuery({ ...isRequestBoughtQuery(requestId), enabled: isSold })
  return (
    <Modal title="Tedarikçi Teklif Havuzu" size="6xl" onClose={onClose}>
      <QueryView query={request} loading={<LoadingState />} errorText="Teklif talebi yüklenemedi">
        {loaded => <RequestBand request={loaded} />}
      </QueryView>
      {open === 'newOffer' && request.data ? (
        <NewOfferForm request={request.data} onClose={close} />
      ) : (
        <QueryView query={offers} loading={<LoadingState />} errorText="Tedarikçi teklifleri yüklenemedi">
          {loaded => (
            <SentFields
              isSending={prices.isSaving}
              className="grid items-start gap-6 cw-md:grid-cols-[13rem_minmax(0,1fr)]"
            >
              <OfferCards offers={loaded} selectedId={selectedId} onSelect={setSelectedId} />
              {selected ? (
                <OfferEditor key={selected.id} listed={selected} prices={prices} />
              ) : (
                <p className="py-8 text-center text-muted">Detay görmek için sol panelden bir tedarikçi seçin</p>
              )}
            </SentFields>
          )}
        </QueryView>
      )}
      <DialogActions>
        {open !== 'newOffer' && (
          <div className="mr-auto flex flex-wrap gap-3">
            {offers.data?.length === 0 && (
              <Button
                icon={Download}
                busy={collect.isPending && 'Toplanıyor...'}
                onClick={() => collect.run(undefined)}
              >
                Teklif Topla
              </Button>
            )}
            <Button
              look="secondary"
              icon={Plus}
              disabled={!request.data || prices.isSaving}
              onClick={() => {
                setSelectedId(null)
                setOpen('newOffer')
              }}
            >
              Yeni Teklif Oluştur
            </Button>
            {known.length > 0 && (
              <Button
                look="secondary"
                icon={Table2}
                disabled={prices.isSaving}
                onClick={() => prices.saveBefore(() => setOpen('comparison'))}
              >
                Karşılaştır & Seç
              </Button>
            )}
            {status !== undefined && SALE_STATUSES.includes(status) && (
              <Button
                look="secondary"
                icon={FilePlus2}
                disabled={prices.isSaving}
                onClick={() => prices.saveBefore(() => setOpen('saleQuote'))}
              >
                Satış Teklifi Oluştur
              </Button>
            )}
          </div>
        )}
        <CloseButton onClose={onClose} />
      </DialogActions>
      {open === 'comparison' && (
        <ComparisonDialog
          offers={selection}
          isBought={selection.isBought || status === Status.PurchaseQuoted || bought.data === true}
          canBuy={!bought.isLoading && (selection.hasSaved || status === Status.Collected)}
          onClose={close}
        />
      )}
      {open === 'saleQuote' && request.data && <SaleQuoteFromOffersModal request={request.data} onClose={close} />}
    </Modal>
  )
}

function RequestBand({ request }: { request: QuoteRequest }) {
  const { requestNo, requestDate, customerName, description, lines = [] } = request
  const lastDay = lastDayOf(request)
  return (
    <div className="mb-5 rounded-md bg-sunken px-4 py-3">
      <dl className="flex flex-wrap gap-x-6 gap-y-1">
        <DocumentFacts
          facts={[
            ['Talep No', requestNo],
            ['Tarih', toTrDateString(requestDate)],
            ['Son Geçerlilik', lastDay && toTrDateString(lastDay)],
            ['Müşteri', customerName],
            ['Açıklama', description],
          ]}
        />
      </dl>
      <ul className="mt-2 flex max-h-24 flex-wrap gap-2 overflow-y-auto">
        {lines.map(({ productName, quantity, unit }, index) => (
          <li key={index} className="rounded-full border border-line bg-surface px-3 py-0.5 text-sm">
            {productName} - {formatNumber(quantity, [0, 3])} {unit}
          </li>
        ))}
      </ul>
    </div>
  )
}

interface OfferCardsProps {
  offers: readonly SupplierQuote[]
  selectedId: string | null
  onSelect: (id: string) => void
}

const OfferCards = ({ offers, selectedId, onSelect }: OfferCardsProps) => (
  <section>
    <h3 className="mb-2 font-semibold">Tedarikçi Teklifleri ({offers.length})</h3>
    {offers.length === 0 && <p className="text-muted">Henüz tedarikçi teklifi yok</p>}
    <ul className="grid gap-2 cw-xs:grid-cols-2 cw-sm:grid-cols-3 cw-md:grid-cols-1">
      {offers.map(({ id, supplierName, status, totalAmount = 0 }) => (
        <li key={id}>
          <button
            type="button"
            aria-pressed={id === selectedId}
            className="w-full rounded-md border border-line bg-surface px-3 py-2 text-left hover:bg-sunken aria-pressed:border-accent aria-pressed:bg-accent-soft"
            onClick={() => onSelect(id)}
          >
            <strong className="block wrap-anywhere">{supplierName}</strong>
            <span className="flex flex-wrap items-center justify-between gap-2">
              <OfferStatusBadge value={status} />
              <span className="tabular-nums">{totalAmount > 0 ? formatTlPrice(totalAmount) : 'Fiyat Bekleniyor'}</span>
            </span>
          </button>
        </li>
      ))}
    </ul>
  </section>
)
