/*
 * Lays out the figures of one payment as label and value rows, without state or requests of its
 * own. The values come from three levels: the payment record, the row around it, and the detail,
 * which supplies the debt of the whole tenant and not of this payment. Missing identifiers become
 * a dash here, while dates go unchecked to formatIstanbulDateTime, which therefore has to cope
 * with a missing one.
 */
import type { MarketplacePaymentDetail } from '@/services/api/marketplaceAdmin'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { formatIstanbulDateTime } from '@/utils/dates'
import { CHANNEL_LABELS, FEE_SOURCE_LABELS, formatAmount, formatKurus, labelOrUnknown } from '../vocabulary'
import { refundableKurus } from './paymentState'

/** Amounts, identifiers and dates, in two columns that are read downwards. */
export function PaymentFacts({
  detail: { payment: row, tenantOutstandingDebt },
}: {
  detail: MarketplacePaymentDetail
}) {
  // The row stays in use beside the record, because fee source, merchant_oid, trans_id, payee
  // snapshot, attempt count and update time are fields of the row.
  const { payment } = row
  // A fee of null or undefined means that it is not known yet, whereas 0 is a real fee and is
  // shown as an amount; a plain truth test would mix up the two. The refundable balance is
  // computed in kuruş and so goes through formatKurus, unlike the other amounts.
  return (
    <div className="grid gap-x-8 cw-sm:grid-cols-2">
      <div>
        <KeyValueRow label="Tutar" value={formatAmount(payment.amount)} />
        <KeyValueRow
          label="PayTR ücreti"
          value={payment.fee == null ? 'Henüz belirlenmedi' : formatAmount(payment.fee)}
        />
        <KeyValueRow label="Ücret kaynağı" value={labelOrUnknown(FEE_SOURCE_LABELS, row.feeSource)} />
        <KeyValueRow label="İade edilen" value={formatAmount(payment.refunded)} />
        <KeyValueRow label="Mahsup (borç düşümü)" value={formatAmount(payment.adjustment)} />
        <KeyValueRow label="Satıcıya net" value={formatAmount(payment.net)} />
        <KeyValueRow label="İade edilebilir bakiye" value={formatKurus(refundableKurus(payment))} />
        <KeyValueRow label="İşletmenin açık borcu" value={formatAmount(tenantOutstandingDebt)} />
        <KeyValueRow label="Oluşturma" value={formatIstanbulDateTime(payment.createdAt)} />
        <KeyValueRow label="Ödeme" value={formatIstanbulDateTime(payment.paidAt)} />
        <KeyValueRow label="Serbest kalma" value={formatIstanbulDateTime(payment.releaseAfter)} />
      </div>
      <div>
        <KeyValueRow label="Kanal" value={labelOrUnknown(CHANNEL_LABELS, payment.channel)} />
        <KeyValueRow label="Sipariş no" value={payment.orderNo || '-'} mono />
        <KeyValueRow label="merchant_oid" value={row.merchantOid || '-'} mono />
        <KeyValueRow label="trans_id" value={row.transferTransId || '-'} mono />
        <KeyValueRow label="Transfer referansı" value={payment.transferReference || '-'} mono />
        <KeyValueRow label="Alıcı (anlık görüntü)" value={row.payeeNameSnapshot || '-'} />
        <KeyValueRow label="Alıcı IBAN" value={row.payeeIbanMasked || '-'} mono />
        <KeyValueRow label="Deneme sayısı" value={row.attemptCount} />
        <KeyValueRow label="Tahmini aktarım" value={formatIstanbulDateTime(payment.estimatedTransferDate)} />
        <KeyValueRow label="Aktarıldı" value={formatIstanbulDateTime(payment.transferredAt)} />
        <KeyValueRow label="Son güncelleme" value={formatIstanbulDateTime(row.updatedAt)} />
      </div>
    </div>
  )
}
