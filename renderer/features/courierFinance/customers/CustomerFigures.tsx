/*
 * Shows the headline numbers of the period as four cards and, below them, a line about orders that
 * could not be tied to a customer. That line is a button that unfolds a longer explanation, and
 * whether it is open is the only state kept here. The numbers come ready from the summary and are
 * only formatted.
 */
import { Info } from 'lucide-react'
import { useState } from 'react'
import type { CustomerFigures as Figures } from '@/services/api/courierReports'
import { FigureCard } from '@/ui/FigureCard'
import { formatMoney } from '@/utils/money'
import { formatInteger, formatNumber, formatPercent } from '@/utils/numbers'
import { unidentifiedOrdersText } from './customerTexts'

/**
 * Appears only after a click, so that this long text does not push the customer list down from the
 * start.
 */
const WHY_UNIDENTIFIED =
  'Bazı platformlar müşterinin telefonunu gizliyor ya da tüm siparişlerde aynı çağrı merkezi numarasını gönderiyor. Böyle siparişleri yanlış kişiye bağlamamak için onları bir müşteriye eşlemiyoruz. Platform kendi müşteri kimliğini gönderiyorsa eşleşme onunla yapılır. Elle açılan siparişlerde telefon yazılmadıysa müşteri yine tanınamaz.'

export const CustomerFigures = ({ figures }: { figures: Figures }) => (
  <>
    <div className="mb-3 grid gap-4 cw-xs:grid-cols-2 cw-lg:grid-cols-4">
      <FigureCard
        label="Müşteri"
        value={formatInteger(figures.customerCount)}
        note={`${formatInteger(figures.identifiedOrderCount)} siparişten tanındı`}
      />
      <FigureCard
        label="Yeni Müşteri"
        value={formatInteger(figures.newCustomerCount)}
        note="İlk siparişini bu dönemde verdi"
      />
      <FigureCard
        label="Tekrar Eden"
        value={formatPercent(figures.repeatRate, [0, 1])}
        note={`${formatInteger(figures.returningCustomerCount)} müşteri en az 2 kez sipariş verdi`}
      />
      <FigureCard
        label="Ort. Sepet"
        value={formatMoney(figures.avgBasket)}
        note={`Müşteri başına ${formatNumber(figures.avgOrdersPerCustomer, 1)} sipariş`}
      />
    </div>
    <Unidentified count={figures.unidentifiedOrderCount} />
  </>
)

function Unidentified({ count }: { count?: number }) {
  // The hook has to stay above the early return. React needs the same hooks on each render, and
  // the text can come or go when the filters change.
  const [isOpen, setOpen] = useState(false)
  const text = unidentifiedOrdersText(count)
  // Without a text, the button and the explanation vanish together. The open state is kept as long
  // as the component stays mounted.
  if (!text) return null
  return (
    <div className="mb-4">
      <button
        type="button"
        aria-expanded={isOpen}
        className="flex min-h-8 items-center gap-2 text-muted hover:text-ink"
        onClick={() => setOpen(!isOpen)}
      >
        <Info size={16} aria-hidden /> {text}
      </button>
      {isOpen && <p className="mt-1 max-w-240 rounded-md bg-sunken px-4 py-3 text-sm">{WHY_UNIDENTIFIED}</p>}
    </div>
  )
}
