/*
 * Covers the correction of a customer account entry, from the first form values to the texts that
 * report the result. `initialCorrectionForm` fills the form from the entry, `correctionRefusal`
 * compares the typed values with that same start, and `toCorrectionRequest` turns them into what
 * the server gets. The last two need the entry as well as the form, and should be given the same
 * one, or sameness and date are judged against different records. Refusals by the server pass
 * through `correctionErrorMessage`, which prefers the specific reason to the general code.
 */
import type {
  CorrectTransactionRequest,
  CustomerAccountTransaction,
  TransactionCorrection,
} from '@/services/api/customerAccounts'
import { createErrorText, type ErrorText, readApiError } from '@/utils/apiErrors'
import { formatTime, toTrDateString } from '@/utils/dates'
import { isRecord } from '@/utils/foreignData'
import { formatMoney, roundMoney } from '@/utils/money'

type Entry = CustomerAccountTransaction

/**
 * Counted after trimming. The messages below spell out 3 and 200 as plain text, so they have to
 * change together with these limits.
 */
const CORRECTION_REASON_MIN = 3
export const CORRECTION_REASON_MAX = 200
export const CORRECTION_DESCRIPTION_MAX = 500

/** Reasons why an entry can't be corrected, by the server's code. */
const NOT_CORRECTABLE_REASON_TEXTS: Partial<Record<string, string>> = {
  POS_SALE: 'Kasa/POS satışından oluşan kayıt; fiş üzerinden iptal/iade edin.',
  INVOICE: 'Faturaya bağlı kayıt; faturayı iptal edin.',
  PACKAGE: 'Paket satışına bağlı kayıt; paket üzerinden iptal edin.',
  APPOINTMENT: 'Randevuya bağlı kayıt; düzeltilemez.',
  STOCK: 'Stok hareketine bağlı kayıt; düzeltilemez.',
  REVERSAL: 'İptal/iade kaydı; düzeltilemez.',
  REVERSED: 'Bu kayıt iptal edilmiş; düzeltilemez.',
  INSTALLMENT_PLAN_SOURCE: 'Taksit planının kaynağı; önce planı iptal edin.',
  INSTALLMENT_LINKED: 'Taksit ödemesi; taksit planı üzerinden iptal edip yeniden alın.',
  MULTI_METHOD_PAYMENT: 'Birden çok ödeme yöntemi içeren hareket; hareketi iptal edip yeniden girin.',
  TYPE: 'Bu hareket türü düzeltilemez.',
}

/**
 * A missing reason is looked up as '' and an unknown code finds nothing, so both end in the
 * general sentence.
 */
export const notCorrectableText = (reason: string | null | undefined) =>
  NOT_CORRECTABLE_REASON_TEXTS[reason ?? ''] ?? 'Bu kayıt düzeltilemez.'

/**
 * Some codes stand in both tables: here they are the error code itself, above they are the reason
 * that comes with an entry or with NOT_CORRECTABLE.
 */
const errorText = createErrorText({
  NOT_FOUND: 'Cari hareket bulunamadı.',
  CORRECTION_REQUIRES_OWNER: 'Cari hareket düzeltmesi yalnız işletme sahibi tarafından yapılabilir.',
  NOT_CORRECTABLE: 'Bu hareket sistem kaydıdır; düzeltilemez.',
  INSTALLMENT_PLAN_SOURCE: 'Bu borç bir taksit planının kaynağı; önce taksit planını iptal edin.',
  INSTALLMENT_LINKED: 'Taksit ödemesi; taksit planı üzerinden iptal edip yeniden alın.',
  MULTI_METHOD_PAYMENT:
    'Birden çok ödeme yöntemi içeren harekette tutar değiştirilemez; hareketi iptal edip yeniden girin.',
  PAYMENT_METHOD_CHANGE_UNSUPPORTED: 'Ödeme yöntemini değiştirmek için ödemeyi iptal edip yeniden alın.',
  DEBT_LIMIT_EXCEEDED: 'Müşterinin borç limiti aşılıyor.',
  INVALID_AMOUNT: 'Geçerli bir tutar giriniz.',
  NO_CHANGE: 'Değişiklik yapılmadı.',
  VALIDATION_ERROR: 'Alanları kontrol edin (neden 3–200 karakter).',
})

export const correctionErrorMessage: ErrorText = (error, fallback) => {
  const { code, body } = readApiError(error)
  // A reason at the top of the body wins over one in `details`, which is read only once it is
  // known to be an object.
  const reason = body?.reasonCode ?? (isRecord(body?.details) ? body.details.reasonCode : undefined)
  // NOT_CORRECTABLE with the reason STOCK gives the stock sentence. A missing reason becomes the
  // key 'undefined', which has no text, so `errorText` answers instead.
  const reasonText = code === 'NOT_CORRECTABLE' ? NOT_CORRECTABLE_REASON_TEXTS[String(reason)] : undefined
  return reasonText ?? errorText(error, fallback)
}

interface CorrectionForm {
  /**
   * Null and 0 are both refused by `correctionRefusal`.
   */
  amount: number | null
  /** YYYY-MM-DD. */
  transactionDate: string
  /**
   * May carry spaces at its ends while it is typed; they are trimmed for the comparison and for
   * the request.
   */
  description: string
  reason: string
}

/**
 * A missing time gives '', which `correctionRefusal` reports as a missing date.
 */
const dayOf = (time: string | null | undefined) => formatTime(time, 'yyyy-MM-dd', { missing: '' })

export const initialCorrectionForm = (entry: Entry): CorrectionForm => ({
  amount: roundMoney(entry.amount),
  transactionDate: dayOf(entry.transactionDate),
  description: entry.description?.trim() ?? '',
  reason: '',
})

/** Why the correction can't be sent yet. */
export function correctionRefusal(form: CorrectionForm, entry: Entry): string | undefined {
  // Built anew from the entry that is passed in, so after a refresh the form is compared with the
  // newer record.
  const before = initialCorrectionForm(entry)
  // The reason doesn't count as a change: a form with a new reason alone is still the same.
  const isSame =
    form.amount === before.amount &&
    form.transactionDate === before.transactionDate &&
    form.description.trim() === before.description
  if (!form.amount) return 'Geçerli bir tutar giriniz'
  if (!form.transactionDate) return 'İşlem tarihi giriniz'
  if (form.reason.trim().length < CORRECTION_REASON_MIN) return 'Düzeltme nedeni en az 3 karakter olmalı'
  // Comes last, so an untouched form is first asked for its reason.
  return isSame ? 'Değişiklik yapılmadı' : undefined
}

export const toCorrectionRequest = (form: CorrectionForm, entry: Entry): CorrectTransactionRequest => ({
  amount: form.amount ?? 0,
  // An unchanged date keeps the time of day that the field doesn't show.
  transactionDate: form.transactionDate === dayOf(entry.transactionDate) ? entry.transactionDate : form.transactionDate,
  description: form.description.trim(),
  reason: form.reason.trim(),
})

/** Changes of a correction, one line each. */
export function describeCorrectionChanges(correction: TransactionCorrection): string[] {
  const { oldAmount, newAmount, oldTransactionDate, newTransactionDate, oldDescription, newDescription } = correction
  // Null, blank and missing descriptions all become '-', so going from one to another gives no
  // line.
  const text = (description: string | null | undefined) => description?.trim() || '-'
  const changes = [
    { label: 'Tutar', from: formatMoney(oldAmount), to: formatMoney(newAmount) },
    { label: 'Tarih', from: toTrDateString(oldTransactionDate), to: toTrDateString(newTransactionDate) },
    { label: 'Açıklama', from: text(oldDescription), to: text(newDescription) },
  ]
  // The formatted texts are compared, not the raw values. An amount going from 100 to 90 gives
  // "Tutar: 100,00 ₺ → 90,00 ₺"; equal texts give an empty list, which `flatMap` drops.
  return changes.flatMap(({ label, from, to }) => (from === to ? [] : `${label}: ${from} → ${to}`))
}
