/*
 * Renders the warnings that apply to a payment, and nothing at all if none does. Each condition
 * comes from paymentState or from a plain field of the row, and several notices can appear
 * together. Only the alarm and the plain error exclude each other, because both show lastError.
 */
import type { MarketplacePaymentRow } from '@/services/api/marketplaceAdmin'
import { Notice } from '@/ui/Notice'
import { useNow } from '@/ui/useNow'
import { formatIstanbulDateTime } from '@/utils/dates'
import { formatAmount } from '../vocabulary'
import { hasPaymentAlert, hasRefundInProgress, isTestPayment, refundInProgressHint } from './paymentState'

/**
 * Shown only inside the alarm notice. It quotes button names from ACTION_LABELS, so a renamed
 * label has to be changed here too.
 */
const ALERT_GUIDANCE =
  'PayTR paneli ve satıcının hesabıyla mutabakat yapın: talimat panelde geri dönmüş görünüyorsa "Talimat borcunu iptal et", diğer borç düzeltmeleri için mahsup defterinde "Borç kaydını iptal et" kullanın (serbest elle kredi yoktur). Ardından "Alarmı Kapat" deyin. Alarm açıkken bu ödeme için satıcıya para GÖNDERİLMEZ (otomatik transfer, "Şimdi aktar", "Serbest bırak", ücret girerek aktarıma açma ve geri döneni yeniden gönderme kapalıdır); iade yapılabilir.'

/** The facts that an administrator must know before acting on a payment. */
export function PaymentNotices({ row }: { row: MarketplacePaymentRow }) {
  const now = useNow()
  const { lastError, holdReason, refundInProgressAmount, refundInProgressAt } = row
  const hint = refundInProgressHint(row, now)
  // Starts with a space because it is inserted directly after "iadesi". Without a start time it is
  // empty and the sentence closes up: "iadesi başlatıldı".
  const since = refundInProgressAt ? ` (${formatIstanbulDateTime(refundInProgressAt)})` : ''
  // An alarm shows its guidance even if lastError is empty; without an alarm, an empty lastError
  // shows no notice. A refund whose amount is missing is displayed as 0 instead of breaking the
  // sentence.
  return (
    <>
      {isTestPayment(row) && (
        <Notice tone="blue">
          <strong>TEST ÖDEMESİ — gerçek tahsilat yok.</strong> Bu ödeme PayTR test modunda alındı; satıcıya ASLA
          aktarılmaz. Yalnız iade ya da "Test ödemesini kapat" yapılabilir.
        </Notice>
      )}
      {hasRefundInProgress(row) && (
        <Notice tone="orange">
          <strong>İade sürüyor / sonucu bekleniyor:</strong> {formatAmount(refundInProgressAmount ?? 0)} tutarında PayTR
          iadesi{since} başlatıldı; sonucu kesinleşene kadar ödeme aktarılmaz. PayTR panelinden kontrol edip "İade
          sonucunu çöz" ile sonucu işleyin — panelden teyit etmeden yeniden iade DENEMEYİN.
          {hint && <strong className="mt-1 block">{hint}</strong>}
        </Notice>
      )}
      {hasPaymentAlert(row) ? (
        <Notice tone="red" title="⚠ Mutabakat alarmı — manuel inceleme gerekli" role="alert">
          {lastError}
          <span className="mt-2 block text-xs">{ALERT_GUIDANCE}</span>
        </Notice>
      ) : (
        lastError && <Notice tone="red">Son hata: {lastError}</Notice>
      )}
      {holdReason && <Notice tone="amber">Bekletme nedeni: {holdReason}</Notice>}
    </>
  )
}
