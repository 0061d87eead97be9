/*
 * Shows the balances between sellers and the platform on the left and the ledger of the chosen
 * business on the right. The list comes from the ledger query called without a tenant; pressing a
 * row only changes local state, which decides whose ledger the panel shows. From that panel the
 * user can go on to the payments of the same business through the parent's callback.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { sellerLedgerQuery } from '@/services/api/marketplaceAdmin'
import { Panel } from '@/ui/Panel'
import { ServerView } from '@/ui/ServerView'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { marketplaceLoadText, NOT_ENABLED } from '../errorTexts'
import { formatAmount, sellerBalanceSummary } from '../vocabulary'
import { SellerLedgerPanel } from './SellerLedgerPanel'

interface ChosenTenant {
  /** Empty while none is chosen. */
  tenantId: string
  /**
   * Empty when the server sent no name; the list shows a dash for such a business, but the dash is
   * not passed on.
   */
  tenantName: string
}

/**
 * `tenant` is the business to start with, and `onShowPayments` receives the one chosen at the time
 * of the call, which may be another.
 */
interface BalancesTabProps {
  tenant: ChosenTenant
  onShowPayments: (tenantId: string, tenantName: string) => void
}

/** The debts of sellers to the platform, and the platform's to them. */
export function BalancesTab({ tenant, onShowPayments }: BalancesTabProps) {
  // Starts from the business filtered on the payments tab. A choice made here does not change that
  // filter, and since the page unmounts this tab on a switch, coming back starts from the filter
  // again.
  const [chosen, setChosen] = useState(tenant)
  // Below, the data stays undefined until the query has an answer, and only then does a missing
  // `balances` turn into an empty list. Defaulting earlier would pass an empty list off as loaded
  // data during loading or after a failure.
  const query = useQuery({ ...sellerLedgerQuery(), retry: retryUnlessRefused })
  return (
    <div className="grid items-start gap-4 cw-lg:grid-cols-[20rem_minmax(0,1fr)]">
      <Panel
        title="Borç / alacak bakiyeleri"
        note='Borç, aktarım sonrası iadelerden ve ücret / iade farklarından doğar; sonraki aktarımlardan otomatik düşülür. Satıcı alacağı (geri dönen talimat ya da geç düzeltme) otomatik ödenmez, ilgili ödemenin detayındaki "Geri dönen tutarı satıcıya gönder" ile gönderilir. Serbest elle kredi yoktur: her borç azaltması tek bir borç kaydına bağlanır.'
      >
        <ServerView
          query={{ ...query, data: query.data && (query.data.balances ?? []) }}
          errorTitle="Bakiyeler yüklenemedi"
          errorText={marketplaceLoadText}
          missing={NOT_ENABLED}
          empty="Açık borcu ya da alacağı olan işletme yok."
        >
          {balances => (
            <ul className="space-y-1">
              {balances.map(balance => {
                // The sign is settled by the summary: a credit appears in green with its label
                // above the amount, anything else in red with the amount alone.
                const { isCredit, label, amount } = sellerBalanceSummary(balance)
                const { tenantId, tenantName } = balance
                return (
                  <li key={tenantId}>
                    <button
                      type="button"
                      aria-pressed={tenantId === chosen.tenantId}
                      className="flex w-full items-center gap-3 rounded-md px-3 py-2 text-left hover:bg-sunken aria-pressed:bg-accent-soft"
                      onClick={() => setChosen({ tenantId, tenantName: tenantName ?? '' })}
                    >
                      <span className="mr-auto min-w-0">{tenantName || '-'}</span>
                      <span className={`money ${isCredit ? 'text-green-ink' : 'text-red-ink'}`}>
                        {isCredit && <span className="block text-xs">{label}:</span>}
                        {formatAmount(amount)}
                      </span>
                    </button>
                  </li>
                )
              })}
            </ul>
          )}
        </ServerView>
      </Panel>
      {chosen.tenantId ? (
        <SellerLedgerPanel {...chosen} onShowPayments={() => onShowPayments(chosen.tenantId, chosen.tenantName)} />
      ) : (
        <p className="py-6 text-center text-faint">
          Soldan bir işletme seçin (ya da Ödemeler sekmesinde bir işletmeye tıklayıp filtreleyin) — defter kayıtları,
          elle borç ekleme ve borç kaydı iptali burada görünür.
        </p>
      )}
    </div>
  )
}
