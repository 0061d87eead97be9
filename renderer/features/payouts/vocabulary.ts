/*
 * Holds the Turkish wording and badge colours for payout data, together with small helpers for
 * amounts, balances and reasons. The tables are keyed by the server's enums and checked against
 * them by the compiler, so a new enum member without a label fails to compile. Values that arrive
 * at run time without a label are shown with their raw value instead of breaking the page. Amounts
 * come in two units, lira and kuruş, and the helpers convert between them at a rate of 100.
 */
import {
  FeeSource,
  RefundKind,
  RefundRequestStatus,
  RefundSource,
  SellerLedgerEntryKind,
  TransferKind,
  TransferStatus,
} from '@/services/enums/payouts'
import { OrderChannel, PayoutAccountStatus, PayoutAccountType, PayoutPaymentStatus } from '@/services/enums/store'
import { type BadgeTone, labelledPill } from '@/ui/ToneBadge'
import { formatMoney, toKurus } from '@/utils/money'
import { formatNumber, positiveOrZero, readNumber } from '@/utils/numbers'

export const PAGE_SIZE = 20
/**
 * refuseReason counts the trimmed text against this limit.
 */
export const REASON_MAX = 1000
/**
 * In kuruş, so it equals 100,000,000 lira.
 */
export const MAX_AMOUNT_KURUS = 10_000_000_000

/** In lira; "-" for a missing amount. */
export const formatAmount = (lira: unknown) => formatMoney(lira, { missing: '-' })
/**
 * Takes kuruş, not lira: 123456 is formatted as the amount 1234.56. Passing lira would show a
 * hundredth of the real sum.
 */
export const formatKurus = (kurus: number) => formatAmount(kurus / 100)
/** As it is typed: 1234,56 */
export const formatKurusForInput = (kurus: number) => formatNumber(kurus / 100, 2, { grouping: false })

/**
 * Keeps the raw value visible, so that an administrator can report which one has no label.
 */
const unknownLabel = (value: string | number) => `Bilinmeyen (${value})`

/**
 * Only null and undefined give "-". The loose comparison lets 0 through, so an enum member with
 * the value 0 still finds its label. A value of 7 that isn't in the table gives "Bilinmeyen (7)".
 */
export function labelOrUnknown(labels: Partial<Record<string, string>>, value: string | number | null | undefined) {
  return value == null ? '-' : (labels[value] ?? unknownLabel(value))
}

/**
 * Both tables share one key type, so a badge can't have a label without a colour or the other way
 * round. Unlisted values get the same text as in labelOrUnknown.
 */
const pill = <Value extends number>(labels: Record<Value, string>, tones: Record<Value, BadgeTone>) =>
  labelledPill(labels, tones, { unknownLabel, wraps: true })

/**
 * "satisfies" demands an entry for each member but keeps the table's own narrow type, which pill
 * then uses to require the matching colours.
 */
export const PAYMENT_STATUS_LABELS = {
  [PayoutPaymentStatus.AwaitingPayment]: 'Ödeme Bekleniyor',
  [PayoutPaymentStatus.Held]: 'Blokede (Bekleme Süresinde)',
  [PayoutPaymentStatus.ReadyForTransfer]: 'Aktarıma Hazır',
  [PayoutPaymentStatus.TransferRequested]: 'Aktarım Talimatı Verildi',
  [PayoutPaymentStatus.Transferred]: 'Aktarıldı',
  [PayoutPaymentStatus.TransferUnknown]: 'Aktarım Sonucu Bilinmiyor',
  [PayoutPaymentStatus.TransferReturned]: 'Aktarım Geri Döndü',
  [PayoutPaymentStatus.OnHold]: 'Bekletmeye Alındı',
  [PayoutPaymentStatus.RefundRequired]: 'İptal — İade Gerekli',
  [PayoutPaymentStatus.Refunded]: 'İade Edildi',
  [PayoutPaymentStatus.Failed]: 'Başarısız',
  [PayoutPaymentStatus.TransferFailed]: 'Aktarım Başarısız',
} satisfies Record<PayoutPaymentStatus, string>

/**
 * Red marks an unknown or failed transfer and a refund that is still due. A failed payment is
 * gray, unlike a failed transfer. Held and OnHold share amber, so only the label tells them apart.
 */
export const PaymentStatusBadge = pill(PAYMENT_STATUS_LABELS, {
  [PayoutPaymentStatus.AwaitingPayment]: 'gray',
  [PayoutPaymentStatus.Held]: 'amber',
  [PayoutPaymentStatus.ReadyForTransfer]: 'blue',
  [PayoutPaymentStatus.TransferRequested]: 'indigo',
  [PayoutPaymentStatus.Transferred]: 'green',
  [PayoutPaymentStatus.TransferUnknown]: 'red',
  [PayoutPaymentStatus.TransferReturned]: 'orange',
  [PayoutPaymentStatus.OnHold]: 'amber',
  [PayoutPaymentStatus.RefundRequired]: 'red',
  [PayoutPaymentStatus.Refunded]: 'gray',
  [PayoutPaymentStatus.Failed]: 'gray',
  [PayoutPaymentStatus.TransferFailed]: 'red',
})

export const ACCOUNT_STATUS_LABELS = {
  [PayoutAccountStatus.Pending]: 'Onay Bekliyor',
  [PayoutAccountStatus.Approved]: 'Onaylı',
  [PayoutAccountStatus.Rejected]: 'Reddedildi',
  [PayoutAccountStatus.Suspended]: 'Askıya Alındı',
} satisfies Record<PayoutAccountStatus, string>

/**
 * Rejected and suspended accounts differ in colour as well as text, red against orange.
 */
export const AccountStatusBadge = pill(ACCOUNT_STATUS_LABELS, {
  [PayoutAccountStatus.Pending]: 'amber',
  [PayoutAccountStatus.Approved]: 'green',
  [PayoutAccountStatus.Rejected]: 'red',
  [PayoutAccountStatus.Suspended]: 'orange',
})

export const ACCOUNT_TYPE_LABELS = {
  [PayoutAccountType.Individual]: 'Şahıs (TCKN)',
  [PayoutAccountType.Company]: 'Şirket (VKN)',
} satisfies Record<PayoutAccountType, string>

export const CHANNEL_LABELS = {
  [OrderChannel.Shop]: 'E-ticaret (tarvesa)',
  [OrderChannel.Dulmaro]: 'dulmaro',
  [OrderChannel.QrMenu]: 'QR Menü (lorvik)',
} satisfies Record<OrderChannel, string>

/**
 * NotFoundAfterRefund is a result of its own: its label says that no debt was recorded, whereas
 * Unknown means that the fee isn't settled yet.
 */
export const FEE_SOURCE_LABELS = {
  [FeeSource.Unknown]: 'Henüz belirlenmedi',
  [FeeSource.Statement]: 'PayTR işlem dökümü',
  [FeeSource.Administrator]: 'Admin doğruladı (PayTR paneli)',
  [FeeSource.NotFoundAfterRefund]: 'İade sonrası bulunamadı (borç yazılmadı)',
} satisfies Record<FeeSource, string>

/**
 * Two of the three kinds are sent from the account, a returned transfer and a seller's credit, so
 * their labels name the occasion as well.
 */
export const TRANSFER_KIND_LABELS = {
  [TransferKind.Transfer]: 'Platform transferi',
  [TransferKind.Returned]: 'Hesaptan gönder (geri dönen)',
  [TransferKind.SellerCredit]: 'Satıcı alacağı gönderimi (hesaptan gönder)',
} satisfies Record<TransferKind, string>

/**
 * The labels are written inline and not exported, so other code can show these statuses only as a
 * badge. An unknown result is red like a rejected or failed one, while an abandoned transfer is
 * gray.
 */
export const TransferStatusBadge = pill(
  {
    [TransferStatus.Requested]: 'İstendi',
    [TransferStatus.Accepted]: 'Kabul edildi',
    [TransferStatus.Rejected]: 'Reddedildi',
    [TransferStatus.Unknown]: 'Sonuç bilinmiyor',
    [TransferStatus.Confirmed]: 'Bildirimle doğrulandı',
    [TransferStatus.Abandoned]: 'Terk edildi',
    [TransferStatus.Failed]: 'Başarısız',
  },
  {
    [TransferStatus.Requested]: 'indigo',
    [TransferStatus.Accepted]: 'blue',
    [TransferStatus.Rejected]: 'red',
    [TransferStatus.Unknown]: 'red',
    [TransferStatus.Confirmed]: 'green',
    [TransferStatus.Abandoned]: 'gray',
    [TransferStatus.Failed]: 'red',
  },
)

/**
 * Cancellations have kinds of their own next to the entries they cancel, so both need distinct
 * labels to be told apart in a list.
 */
export const LEDGER_KIND_LABELS = {
  [SellerLedgerEntryKind.Debt]: 'Borç',
  [SellerLedgerEntryKind.Netting]: 'Mahsup (transferden düşüldü)',
  [SellerLedgerEntryKind.NettingCancelled]: 'Mahsup iptali',
  [SellerLedgerEntryKind.Manual]: 'Elle düzeltme',
  [SellerLedgerEntryKind.InstructionDebtCancelled]: 'Talimat borcu iptali',
  [SellerLedgerEntryKind.CreditPaid]: 'Satıcı alacağı ödemesi',
  [SellerLedgerEntryKind.CreditPaymentCancelled]: 'Satıcı alacağı ödemesi iptali',
  [SellerLedgerEntryKind.DebtReversal]: 'Borç kaydı iptali',
  [SellerLedgerEntryKind.LateCredit]: 'Geç düzeltme satıcı alacağı',
  [SellerLedgerEntryKind.RefundedPaymentFee]: 'İade edilen ödemenin PayTR ücreti',
} satisfies Record<SellerLedgerEntryKind, string>

/**
 * Pending and Waiting are different states: the label of Waiting says that the result of a
 * transfer is awaited first.
 */
export const REFUND_STATUS_LABELS = {
  [RefundRequestStatus.Pending]: 'Bekliyor',
  [RefundRequestStatus.Processing]: 'İşleniyor',
  [RefundRequestStatus.Succeeded]: 'İade edildi',
  [RefundRequestStatus.Rejected]: 'PayTR reddetti',
  [RefundRequestStatus.Unknown]: 'Sonuç bilinmiyor',
  [RefundRequestStatus.NeedsAdmin]: 'Yönetici gerekli',
  [RefundRequestStatus.Dismissed]: 'Kapatıldı (iade gerekmedi)',
  [RefundRequestStatus.Waiting]: 'Aktarım sonucu bekleniyor',
} satisfies Record<RefundRequestStatus, string>

/**
 * NeedsAdmin is orange and stands apart from the red of rejected and unknown results. Dismissed is
 * gray, because no refund was needed.
 */
export const RefundStatusBadge = pill(REFUND_STATUS_LABELS, {
  [RefundRequestStatus.Pending]: 'amber',
  [RefundRequestStatus.Processing]: 'indigo',
  [RefundRequestStatus.Succeeded]: 'green',
  [RefundRequestStatus.Rejected]: 'red',
  [RefundRequestStatus.Unknown]: 'red',
  [RefundRequestStatus.NeedsAdmin]: 'orange',
  [RefundRequestStatus.Dismissed]: 'gray',
  [RefundRequestStatus.Waiting]: 'blue',
})

export const REFUND_KIND_LABELS = {
  [RefundKind.Full]: 'Tam iade',
  [RefundKind.Partial]: 'Kısmi iade',
} satisfies Record<RefundKind, string>

/**
 * The wider declared type makes a lookup possibly undefined, which refundSourceLabel relies on for
 * its fallback. "satisfies" still checks that no known source is left out.
 */
const REFUND_SOURCE_LABELS: Partial<Record<number, string>> = {
  [RefundSource.BusinessCancelled]: 'İşletme iptali',
  [RefundSource.BusinessRejected]: 'İşletme reddi',
  [RefundSource.CustomerCancelled]: 'Müşteri iptali (kabul öncesi)',
  [RefundSource.ReturnApproved]: 'Onaylanan iade talebi',
  [RefundSource.LatePayment]: 'Kapalı siparişe geç ödeme',
  [RefundSource.RestaurantTimeout]: 'Restoran onay zaman aşımı',
  [RefundSource.ShopTimeout]: 'E-ticaret onay zaman aşımı',
  [RefundSource.FleetCancelled]: 'Filo (kurye) iptali',
  [RefundSource.Duplicate]: 'Mükerrer ödeme',
  [RefundSource.OrderReduced]: 'Sipariş tutarı azaldı',
  [RefundSource.Sweep]: 'Uzlaştırma taraması',
  [RefundSource.Administrator]: 'Yönetici (elle)',
  [RefundSource.SellerDelay]: 'Müşteri iptali — satıcı gecikmesi (30 gün)',
} satisfies Record<RefundSource, string>

/**
 * Tries the local label, then the server's text, then the raw value. For an unlisted source 99, "
 * Yeni " gives "Yeni" and a blank text gives "Bilinmeyen (99)". The "||" matters, because "??"
 * would accept the blank text.
 */
export const refundSourceLabel = ({ source, sourceLabel }: { source: RefundSource; sourceLabel?: string | null }) =>
  REFUND_SOURCE_LABELS[source] ?? (sourceLabel?.trim() || labelOrUnknown({}, source))

export const CREDENTIAL_SOURCE_LABELS: Partial<Record<string, string>> = {
  database: 'Veritabanı (bu ekrandan girildi)',
  configuration: 'Sunucu yapılandırması (appsettings / ortam değişkeni)',
}

/**
 * The figures are typed as unknown, so they must pass through positiveOrZero before they are
 * compared.
 */
interface Balance {
  outstandingDebt?: unknown
  sellerCredit?: unknown
}

/** The balance between a seller and the platform, as one figure in lira. */
export function sellerBalanceSummary({ outstandingDebt, sellerCredit }: Balance) {
  const [debt, credit] = [positiveOrZero(outstandingDebt), positiveOrZero(sellerCredit)]
  // Debt takes precedence: a debt of 50 with a credit of 20 shows the debt of 50, not the
  // difference. With both at zero the result is an open debt of 0.
  const isCredit = debt === 0 && credit > 0
  return { isCredit, label: isCredit ? 'Satıcı alacağı' : 'Açık borç', amount: isCredit ? credit : debt }
}

/** In kuruş, at least 0. Undefined for a missing amount, which isn't shown, while "Kalan: 0,00 ₺" is. */
export const kurusOrUndefined = (lira: unknown) =>
  readNumber(lira) === undefined ? undefined : Math.max(0, toKurus(lira))

/**
 * Returns the error text, or undefined if the reason is acceptable. Spaces alone count as missing,
 * and exactly 1000 characters after trimming still pass. A caller can replace the text for a
 * missing reason.
 */
export const refuseReason = (reason: string, missing = 'Gerekçe zorunludur (denetim kaydına yazılır).') => {
  if (!reason.trim()) return missing
  if (reason.trim().length > REASON_MAX) return `Gerekçe en fazla ${REASON_MAX} karakter olabilir.`
}
