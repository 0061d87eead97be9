/*
 * Shows what is owed to a supplier, lists the account entries and lets a payment be reversed after
 * a confirmation. Paying and adjusting are only reported to the parent, which owns those dialogs,
 * whereas the entry detail and the reversal are opened from state kept here.
 */
import { Banknote, Scale } from 'lucide-react'
import { useState } from 'react'
import { fileNamePart, StatementButtons } from '@/features/customers/StatementButtons'
import { type SupplierAccountEntry, supplierAccountApi } from '@/services/api/supplierAccounts'
import type { Supplier } from '@/services/api/suppliers'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { formatTime } from '@/utils/dates'
import { formatTlPrice } from '@/utils/money'
import { EntryDetail } from './account/EntryDetail'
import { EntryList, toStatementFilter, useEntries } from './account/EntryList'
import { balanceStyle } from './account/entryRules'

interface AccountTabProps {
  supplier: Supplier
  /**
   * Offered only while the balance is above zero, unlike onAdjust, which is available at any
   * balance.
   */
  onPay: () => void
  onAdjust: () => void
}

/** The business's debt to a supplier, its account entries, and the actions that change it. */
export function AccountTab({ supplier, onPay, onAdjust }: AccountTabProps) {
  const { id, name, balance } = supplier
  // Kept here rather than inside EntryList because the statement export needs the same filters:
  // toStatementFilter turns them into the export's parameters, so the exported statement follows
  // what the user has filtered.
  const entries = useEntries(id)
  const [shown, setShown] = useState<SupplierAccountEntry | null>(null)
  // The entry awaiting confirmation, or null when nothing is asked. Its date and amount appear in
  // the question and its id goes into the request, so it has to stay set until the dialog closes.
  const [reversed, setReversed] = useState<SupplierAccountEntry | null>(null)
  // The amount is printed through Math.abs, so a balance of -250 appears as 250 and only the
  // caption and colour can tell who owes whom.
  const { caption, ink } = balanceStyle(balance, 'Sıfır')
  return (
    <>
      <div className="mb-6 flex flex-wrap items-center gap-3 rounded-lg border border-line bg-surface p-4">
        <p className="mr-auto w-full cw-lg:w-auto">
          <span className="block text-faint text-sm">Mevcut Bakiye</span>
          <strong className={`text-2xl tabular-nums ${ink}`}>{formatTlPrice(Math.abs(balance))}</strong>{' '}
          <span className={ink}>{caption}</span>
        </p>
        {balance > 0 && (
          <Button icon={Banknote} onClick={onPay}>
            Ödeme Yap
          </Button>
        )}
        <Button look="secondary" icon={Scale} onClick={onAdjust}>
          Bakiye Düzelt
        </Button>
        <StatementButtons
          fileName={`TedarikciEkstre_${fileNamePart(name || 'Tedarikci')}`}
          load={format => supplierAccountApi.exportStatement(id, { ...toStatementFilter(entries.filters), format })}
        />
      </div>
      <EntryList list={entries} onShow={setShown} onReverse={setReversed} />
      {shown && <EntryDetail supplierName={name} entry={shown} onClose={() => setShown(null)} />}
      {reversed && (
        <ConfirmWrite
          title="Ödeme İptali"
          message={`${formatTime(reversed.transactionDate, 'dd.MM.yyyy')}, ${formatTlPrice(reversed.amount)}. Bu ödemeyi iptal etmek istediğinize emin misiniz?`}
          confirmText="İptal Et"
          cancelText="Vazgeç"
          send={({ idempotencyKey }) =>
            supplierAccountApi.reversePayment(id, reversed.id, { reason: 'Ödeme İptali' }, idempotencyKey)
          }
          changes={['money']}
          done="Ödeme başarıyla iptal edildi"
          failed="Hata oluştu"
          onClose={() => setReversed(null)}
        />
      )}
    </>
  )
}
