/*
 * Shows a customer's account and holds the dialogs that take payments, add debt, plan instalments,
 * and correct or undo entries. The account summary is loaded first and gates the rest of the tab.
 * The entry list is created at the top, because the statement export needs its filters too.
 * Dialogs for the whole account share one state, while those for a single entry are kept in a
 * component of their own. Payment, correction and undo read their record through `EditedRecord`
 * before they show a form.
 */
import { useQuery } from '@tanstack/react-query'
import { Banknote, CalendarClock, Plus } from 'lucide-react'
import { useState } from 'react'
import {
  type CustomerAccountTransaction,
  customerAccountApi,
  customerAccountQuery,
} from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { Button } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { CreateInstallmentPlanModal } from '../installments/CreateInstallmentPlanModal'
import { InstallmentPlansPanel } from '../installments/InstallmentPlansPanel'
import { NO_DEBT_NOTE } from '../installments/plan'
import { fileNamePart, StatementButtons } from '../StatementButtons'
import { AccountFigures } from './AccountFigures'
import { AddDebtModal } from './AddDebtModal'
import { CorrectTransactionModal } from './CorrectTransactionModal'
import { markUndone } from './entryRules'
import { TakePaymentModal } from './TakePaymentModal'
import { TransactionDetail } from './TransactionDetail'
import { entryQuery, TransactionList, toStatementFilter, useTransactions } from './TransactionList'
import { UndoEntryDialog } from './UndoEntryDialog'

/** The "Cari Hareketler" tab: the customer's debt, its entries, and the actions that change it. */
export function AccountTab({ customer }: { customer: Customer }) {
  // The payment dialog uses this same query again and works with the account read there, not with
  // `summary`. The balance is what it passes as seen.
  const account = useQuery(customerAccountQuery(customer.id))
  // Shared by the list and the statement buttons, so the exported file follows the filters that
  // are set on screen.
  const transactions = useTransactions(customer.id)
  // One value for three dialogs, so at most one of them can be open. The plan dialog can be opened
  // from two places, the button above and the instalment panel, and both set the same value.
  const [dialog, setDialog] = useState<'payment' | 'debt' | 'plan' | null>(null)
  // Handed to each of the three dialogs, since closing any of them means going back to null.
  const close = () => setDialog(null)
  return (
    <QueryView query={account} loading={<LoadingState message="Yükleniyor..." />} errorText="Hesap bilgisi bulunamadı">
      {summary => (
        <>
          <AccountFigures summary={summary} />
          <div className="my-6 flex flex-wrap gap-3">
            <Button icon={Banknote} onClick={() => setDialog('payment')}>
              Ödeme Al
            </Button>
            <Button look="secondary" icon={Plus} onClick={() => setDialog('debt')}>
              Borç Ekle
            </Button>
            <Button
              look="secondary"
              icon={CalendarClock}
              disabled={summary.balance <= 0}
              title={summary.balance > 0 ? undefined : NO_DEBT_NOTE}
              onClick={() => setDialog('plan')}
            >
              Taksitlendir
            </Button>
            <span className="ml-auto" />
            <StatementButtons
              fileName={`CariEkstre_${fileNamePart(customer.fullName) || 'Musteri'}`}
              load={format =>
                customerAccountApi.exportStatement(customer.id, {
                  ...toStatementFilter(transactions.filters),
                  format,
                })
              }
            />
          </div>
          <Transactions customer={customer} list={transactions} />
          <InstallmentPlansPanel
            customer={customer}
            hasOpenDebt={summary.balance > 0}
            onCreatePlan={() => setDialog('plan')}
          />
          {dialog === 'payment' && (
            <EditedRecord
              query={customerAccountQuery(customer.id)}
              seen={({ balance }) => balance}
              title="Ödeme Al"
              errorText="Hesap bilgisi bulunamadı"
              onClose={close}
            >
              {read => <TakePaymentModal customer={customer} account={read} onClose={close} />}
            </EditedRecord>
          )}
          {dialog === 'debt' && <AddDebtModal customer={customer} onClose={close} />}
          {dialog === 'plan' && (
            <CreateInstallmentPlanModal customer={customer} currentBalance={summary.balance} onClose={close} />
          )}
        </>
      )}
    </QueryView>
  )
}

interface TransactionsProps {
  customer: Customer
  /**
   * The list is passed in rather than created here, as a second one would have filters of its own
   * that the statement export could not see.
   */
  list: ReturnType<typeof useTransactions>
}

/**
 * Supplies `seen` for both correcting and undoing. It points at the query of the single entry, the
 * one `EditedRecord` reads for these dialogs, and picks the amount as the only fact that matters.
 */
const amountOf = (customerId: string, entryId: string) => factsIn(entryQuery(customerId, entryId), now => now.amount)

/** The list of entries, and the dialogs for one of them. */
function Transactions({ customer, list }: TransactionsProps) {
  // The entry in the open detail view is a copy in state, so a new list does not update it. That
  // is why correcting replaces it through `onCorrected` and undoing marks it through `markUndone`;
  // otherwise the view would go on showing the entry as it was.
  const [shown, setShown] = useState<CustomerAccountTransaction | null>(null)
  // Works only together with `shown`, which says which entry to correct. Closing the correction
  // resets this flag alone, so the detail view stays open beneath it.
  const [isCorrecting, setCorrecting] = useState(false)
  // Kept apart from `shown`, because undoing can start from the list with no detail view open. In
  // that case `shown` is null, and the guard in `onUndone` leaves it null instead of marking an
  // entry that is not there.
  const [undoing, setUndoing] = useState<CustomerAccountTransaction | null>(null)
  return (
    <>
      <TransactionList list={list} onShow={setShown} onUndo={setUndoing} />
      {shown && (
        <TransactionDetail
          customer={customer}
          entry={shown}
          onCorrect={() => setCorrecting(true)}
          onUndo={() => setUndoing(shown)}
          onClose={() => setShown(null)}
        />
      )}
      {shown && isCorrecting && (
        <EditedRecord
          query={entryQuery(customer.id, shown.id)}
          title="Cari Hareketi Düzelt"
          errorText="Cari hareket yüklenemedi"
          onClose={() => setCorrecting(false)}
        >
          {entry => (
            <CorrectTransactionModal
              customer={customer}
              entry={entry}
              seen={amountOf(customer.id, entry.id)}
              onCorrected={setShown}
              onClose={() => setCorrecting(false)}
            />
          )}
        </EditedRecord>
      )}
      {undoing && (
        <EditedRecord
          query={entryQuery(customer.id, undoing.id)}
          title="Cari Hareketi İptal Et"
          errorText="Cari hareket yüklenemedi"
          onClose={() => setUndoing(null)}
        >
          {entry => (
            <UndoEntryDialog
              customerId={customer.id}
              entry={entry}
              seen={amountOf(customer.id, entry.id)}
              onUndone={() => setShown(before => before && markUndone(before))}
              onClose={() => setUndoing(null)}
            />
          )}
        </EditedRecord>
      )}
    </>
  )
}
