/*
 * Shows page by page in which orders a discount code was used, including uses that were taken
 * back. The total above the table comes from the code passed in, while the rows come from the
 * pool's API, one page at a time. The dialog only reads.
 */
import { Inbox } from 'lucide-react'
import type { DiscountCode, DiscountCodeUsage } from '@/services/api/discountCodes'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { DialogClose, Modal } from '@/ui/Modal'
import { PagerFooter } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatTime } from '@/utils/dates'
import { formatTlAmount } from '@/utils/money'
import { orderReference } from '../care/careTexts'
import { codeUsageText } from './codeRules'
import type { CodePool } from './pools'

const COLUMNS: Column<DiscountCodeUsage>[] = [
  { header: 'Tarih', cell: ({ createdAt }) => formatTime(createdAt, 'dd.MM.yyyy HH:mm') },
  {
    header: 'Sipariş',
    // An order number is shown as it is, without "#". Only when it is missing or empty does
    // orderReference step in, with "#" and the first eight characters of the order's id.
    cell: ({ orderNo, orderId, customerName }) => (
      <>
        <span className="font-mono text-sm">{orderNo || orderReference(null, orderId)}</span>
        {customerName && <span className="block text-sm">{customerName}</span>}
      </>
    ),
  },
  {
    header: 'İndirim',
    className: 'money',
    // A reverted use keeps its amount, struck through, so the history stays complete although the
    // use no longer counts.
    cell: ({ discountAmount, isReverted }) => (
      <span className={isReverted ? 'line-through' : undefined}>{formatTlAmount(discountAmount)}</span>
    ),
  },
  {
    header: 'Durum',
    cell: ({ isReverted }) =>
      isReverted ? <ToneBadge tone="gray">Geri alındı</ToneBadge> : <ToneBadge tone="green">Kullanıldı</ToneBadge>,
  },
]

interface CodeUsesDialogProps {
  pool: CodePool
  code: DiscountCode
  onClose: () => void
}

/** The orders in which a code was used. */
export function CodeUsesDialog({ pool, code, onClose }: CodeUsesDialogProps) {
  // The code's id gives each code its own cached list, and "usages" keeps that list apart from the
  // single record that the edit dialog caches under the same first two parts.
  const list = usePagedList<DiscountCodeUsage>({
    queryKey: [pool.queryKey, code.id, 'usages'],
    shows: ['store', 'documents'],
    load: ({ pageNumber }) => pool.api.usages(code.id, pageNumber),
    initialFilters: {},
  })
  // The pager is disabled while placeholder data is on screen, because the rows shown then don't
  // yet belong to the page that was asked for.
  return (
    <Modal title={`Kullanım Geçmişi — ${code.code}`} size="2xl" onClose={onClose}>
      <p className="mb-4 text-muted">
        Toplam kullanım: <strong>{codeUsageText(code)}</strong>. İptal/iade edilen siparişlerin kullanımı geri alınır ve
        sayaçtan düşer.
      </p>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Kullanım geçmişi yükleniyor..." />}
        errorText="Kullanım geçmişi yüklenemedi."
        empty={<EmptyState icon={Inbox} title="Henüz kullanım yok" description={pool.noUses} />}
      >
        {({ items }) => (
          <DataTable
            label="Kullanımlar"
            rows={items}
            columns={COLUMNS}
            rowClass={({ isReverted }) => (isReverted ? 'text-faint' : '')}
          />
        )}
      </QueryView>
      <PagerFooter {...list.pager} unit="kayıt" disabled={list.query.isPlaceholderData} />
      <DialogClose onClose={onClose} />
    </Modal>
  )
}
