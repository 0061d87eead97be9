/*
 * Shows a customer's account figures, the statement buttons and the transaction list once the
 * account query has its data. The transactions are held here, above both of their users, because
 * the statement buttons take their filter from the same filters as the list. A successful load is
 * needed for the debt button too, as it stands inside the QueryView.
 */
import { useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { customerAccountQuery } from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { AccountFigures } from './AccountFigures'
import { AddDebtModal } from './AddDebtModal'
import { StatementButtons } from './StatementButtons'
import { TransactionList, toStatementFilter, useTransactions } from './TransactionList'

/** The "Cari Hareketler" tab: what the customer owes, how it came to that, and everything that changes it. */
export function AccountTab({ customer }: { customer: Customer }) {
  const account = useQuery(customerAccountQuery(customer.id))
  // Called beside the account query, not after it, since a hook must run on every render.
  const transactions = useTransactions(customer.id)
  // One state for the dialogs, so two can't be open at once; null means none.
  const [dialog, setDialog] = useState<'payment' | 'debt' | 'plan' | null>(null)
  const close = () => setDialog(null)
  return (
    <QueryView query={account} loading={<LoadingState message="Yükleniyor..." />} errorText="Hesap bilgisi bulunamadı">
      {summary => (
        <>
          <AccountFigures summary={summary} />
          <div className="my-6 flex flex-wrap gap-3">
            <Button look="secondary" icon={Plus} onClick={() => setDialog('debt')}>
              Borç Ekle
            </Button>
            <span className="ml-auto" />
            <StatementButtons customer={customer} filter={toStatementFilter(transactions.filters)} />
          </div>
          <TransactionList list={transactions} onShow={() => {}} onUndo={() => {}} />
          {dialog === 'debt' && <AddDebtModal customer={customer} onClose={close} />}
        </>
      )}
    </QueryView>
  )
}
