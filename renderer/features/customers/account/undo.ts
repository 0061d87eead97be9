/*
 * Describes the two ways to take an entry back: reversing a payment and cancelling a charge. Both
 * are objects of the same shape, holding the titles, the sentence about the consequences, the API
 * call and the error texts, so a dialog can work with either without asking for the type. `undoOf`
 * picks one from the entry's type. The consequence is worded from the entry at the time of the
 * call, so a changed amount shows up once the function is called with the newer entry.
 */
import { type CustomerAccountTransaction, customerAccountApi } from '@/services/api/customerAccounts'
import { CustomerAccountEntryType } from '@/services/enums/customers'
import { createErrorText, type ErrorText, readApiError } from '@/utils/apiErrors'
import { formatMoney } from '@/utils/money'

type Entry = CustomerAccountTransaction

export const REVERSAL_REASON_MAX_LENGTH = 200

/** "Ana Kasa", or "Ana Kasa 125,00 ₺, Çınar Bankası 75,00 ₺" when a payment went to several places. */
function holdersText({ paymentDetails }: Entry) {
  // Details with neither a cash register nor a bank account are left out. If none remain the
  // result is '', which the caller reads as a payment without a link to an account.
  const details = (paymentDetails ?? []).filter(detail => detail.cashRegisterId || detail.bankAccountId)
  const labels = details.map(({ cashRegisterId, cashRegisterName, bankAccountName, amount }) => {
    // The cash register wins if a detail has both ids. A blank or missing name falls back to a
    // general word, so the text has no gap.
    const name = cashRegisterId ? cashRegisterName?.trim() || 'kasa' : bankAccountName?.trim() || 'banka hesabı'
    // Counts the details that are left after the filter: with a single one its amount would only
    // repeat the total.
    return details.length > 1 ? `${name} ${formatMoney(amount)}` : name
  })
  return labels.join(', ')
}

function paymentReversalConsequenceText(entry: Entry) {
  const amount = formatMoney(entry.amount)
  const holders = holdersText(entry)
  // Tells the user whether an account balance will go down, which depends on `holders` being empty
  // or not.
  const money = holders
    ? ` ve tutar ödemenin girdiği hesaptan düşülür (${holders})`
    : '; ödemenin kasa/banka bağı olmadığından hiçbir hesaptan düşülmez'
  return `${amount} tutarındaki tahsilat iptal edilecek. Müşterinin borcu ${amount} geri gelir${money}. Cari ekstreye "Ödeme İptali" kaydı eklenir; bu işlem geri alınamaz.`
}

/**
 * Unlike the reversal of a payment this lowers the debt, and it needs no holders because no money
 * moves.
 */
function chargeCancelConsequenceText(entry: Entry) {
  const amount = formatMoney(entry.amount)
  return `${amount} tutarındaki borç iptal edilecek. Müşterinin borcu ${amount} azalır; kasa ya da banka hesabına dokunulmaz. Cari ekstreye "Borç İptali" kaydı eklenir; bu işlem geri alınamaz.`
}

/** The server answers 403 only if the user isn't the owner, whatever code comes with it. */
function undoErrorText(ownerOnly: string, texts: Partial<Record<string, string>>): ErrorText {
  // The two owner codes come after the spread, so `texts` can't replace their sentence. They
  // matter when such a code arrives with a status other than 403.
  const errorText = createErrorText({ ...texts, FORBIDDEN: ownerOnly, REVERSE_REQUIRES_OWNER: ownerOnly })
  return (error, fallback) => (readApiError(error).status === 403 ? ownerOnly : errorText(error, fallback))
}

/**
 * The calls and texts for payments; its type is also the pattern for `CHARGE_CANCELLATION`, so a
 * field added here is demanded there too.
 */
const PAYMENT_REVERSAL = {
  title: 'Tahsilat İptali',
  reasonPlaceholder: 'Ör. yanlış kasa, yanlış tutar',
  done: 'Tahsilat iptal edildi',
  failed: 'Tahsilat iptal edilemedi',
  consequence: paymentReversalConsequenceText,
  send: customerAccountApi.reversePayment,
  errorText: undoErrorText('Tahsilat iptali yalnız işletme sahibi tarafından yapılabilir.', {
    ALREADY_REVERSED: 'Bu tahsilat daha önce iptal edilmiş.',
    INVALID_TRANSACTION_TYPE: 'Yalnız tahsilatlar iptal edilebilir.',
    TRANSACTION_NOT_FOUND: 'Tahsilat bulunamadı; liste yenilendi.',
  }),
}

/**
 * `undoOf` returns this for any type that isn't a payment. It therefore relies on `canUndo` having
 * let through nothing but payments and charges.
 */
const CHARGE_CANCELLATION: typeof PAYMENT_REVERSAL = {
  title: 'Borç İptali',
  reasonPlaceholder: 'Ör. yanlış müşteri, yanlış tutar',
  done: 'Borç iptal edildi',
  failed: 'Borç iptal edilemedi',
  consequence: chargeCancelConsequenceText,
  send: customerAccountApi.cancelCharge,
  errorText: undoErrorText('Borç iptali yalnız işletme sahibi tarafından yapılabilir.', {
    ALREADY_REVERSED: 'Bu borç daha önce iptal edilmiş.',
    INVALID_TRANSACTION_TYPE: 'Yalnız elle girilmiş borçlar iptal edilebilir.',
    TRANSACTION_NOT_FOUND: 'Borç kaydı bulunamadı; liste yenilendi.',
    INSTALLMENT_PLAN_SOURCE: 'Bu borç bir taksit planının kaynağı; önce taksit planını iptal edin.',
  }),
}

/** A payment is taken back together with its money. Cancelling a charge moves no money. */
export const undoOf = ({ type }: Entry) =>
  type === CustomerAccountEntryType.Payment ? PAYMENT_REVERSAL : CHARGE_CANCELLATION
