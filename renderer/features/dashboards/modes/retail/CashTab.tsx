/*
 * Shows balances, income, debts and the latest account movements of a shop. The tiles all read one
 * polled summary, so they load and fail together, while the movements have their own query and
 * list. Two different checks limit what is seen: page access decides on the tiles about income and
 * debts, and the mode's modules decide on the list.
 */
import { useQuery } from '@tanstack/react-query'
import { ArrowLeftRight, HandCoins, Landmark, Scale, Truck, Wallet } from 'lucide-react'
import { recentTransactionsQuery } from '@/services/api/dashboard'
import { financialDashboardQuery } from '@/services/api/financialDashboard'
import { TransactionType } from '@/services/enums/salon'
import { KpiTile } from '@/ui/KpiTile'
import { ModeListCard } from '@/ui/ModeListCard'
import { IfCanOpen } from '@/ui/pageAccess'
import { reversalHint } from '@/utils/incomeSummary'
import { formatCompactLira, formatMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'
import { joined } from '@/utils/text'
import { everyMinute, stateOf } from '../../queryState'
import { ListEntry, SideBySide, Tiles } from '../layout'

export function CashTab({ moduleKeys }: { moduleKeys: ReadonlySet<string> }) {
  const summary = useQuery({ ...financialDashboardQuery(), ...everyMinute })
  // Undefined until the first answer, hence the optional chaining in the tiles.
  const { data } = summary
  // The summary has no ready net figure in use here, so it is worked out from two others: an
  // income of 12,000 and an expense of 15,000 give -3,000 and a negative tone. Without
  // finiteOrZero, two absent figures would give NaN. A net of exactly 0 counts as positive.
  const monthNet = finiteOrZero(data?.thisMonthIncome) - finiteOrZero(data?.thisMonthExpense)
  // Worked out once and spread into the six tiles, as they depend on the same query.
  const state = stateOf(summary)
  return (
    <>
      <Tiles>
        <KpiTile
          label="Kasa Bakiyesi"
          value={formatCompactLira(data?.totalCashBalance)}
          hint={formatMoney(data?.totalCashBalance)}
          icon={Wallet}
          to="/cash-registers"
          {...state}
        />
        <KpiTile
          label="Banka Bakiyesi"
          value={formatCompactLira(data?.totalBankBalance)}
          hint={formatMoney(data?.totalBankBalance)}
          tone="info"
          icon={Landmark}
          to="/bank-accounts"
          {...state}
        />
        {/* Sellers may see the balances, but not the income and debts of the business. */}
        <IfCanOpen page="/financial-dashboard">
          <KpiTile
            label="Bugün Gelir / Gider"
            value={`${formatCompactLira(data?.todayIncome)} / ${formatCompactLira(data?.todayExpense)}`}
            hint={reversalHint(data?.todayCollectionReversals, formatCompactLira) ?? 'Bugünkü hareketler'}
            tone="positive"
            icon={ArrowLeftRight}
            to="/transactions"
            {...state}
          />
          <KpiTile
            label="Bu Ay Net"
            value={formatCompactLira(monthNet)}
            hint="Gelir − Gider (bu ay)"
            tone={monthNet < 0 ? 'negative' : 'positive'}
            icon={Scale}
            to="/financial-dashboard"
            {...state}
          />
          <KpiTile
            label="Müşteri Alacakları"
            value={formatCompactLira(data?.totalCustomerReceivables)}
            hint={formatMoney(data?.totalCustomerReceivables)}
            tone="warning"
            icon={HandCoins}
            to="/customers"
            {...state}
          />
          <KpiTile
            label="Tedarikçi Borçları"
            value={formatCompactLira(data?.totalSupplierDebt)}
            hint={formatMoney(data?.totalSupplierDebt)}
            tone="negative"
            icon={Truck}
            to="/suppliers"
            {...state}
          />
        </IfCanOpen>
      </Tiles>
      {moduleKeys.has('transactions') && (
        <SideBySide>
          <RecentTransactions />
        </SideBySide>
      )}
    </>
  )
}

/**
 * A component of its own, so that its query starts only when the list is mounted, that is, when
 * the user has the transactions module. A hook in CashTab couldn't be put behind that condition. A
 * movement is titled by its description, else its category, else its type; the fallbacks use ||,
 * so an empty text is skipped as well. Anything that isn't an expense is shown in green.
 */
function RecentTransactions() {
  // While nothing has arrived, data is undefined and its length isn't 0, so the list isn't
  // reported as empty during loading.
  const recent = useQuery({ ...recentTransactionsQuery(), ...everyMinute })
  return (
    <ModeListCard
      title="Son Hesap Hareketleri"
      errorText="Hesap hareketleri yüklenemedi."
      isEmpty={recent.data?.length === 0}
      emptyText="Henüz hareket yok."
      {...stateOf(recent)}
    >
      {recent.data?.map(({ id, type, typeName, categoryName, description, amount }) => (
        <ListEntry
          key={id}
          title={description || categoryName || typeName}
          aside={
            <span className={type === TransactionType.Expense ? 'text-red-ink' : 'text-green-ink'}>
              {formatMoney(amount)}
            </span>
          }
          note={joined(' · ', typeName, categoryName)}
          to="/transactions"
        />
      ))}
    </ModeListCard>
  )
}
