/*
 * Defines the columns of the staff report and the small display pieces they are built from, some
 * of which the detail panel and the comparison reuse. The column list is a function because its
 * total cells come from the report's totals, while the row cells read one employee each. A
 * column's `from` names the width at which it appears; name, revenue and profit have none and so
 * form the core of the narrowest table. Colours follow one scheme: green for revenue, red for
 * cost, and the sign deciding for profit.
 */
import { Crown } from 'lucide-react'
import type { ReactNode } from 'react'
import type { StaffAccountingRow, StaffAccountingTotals } from '@/services/api/reports'
import type { Column } from '@/ui/DataTable'
import { Initials } from '@/ui/Initials'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTlWhole } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'

/**
 * Zero counts as profit and is green, in line with the plus sign that Net puts before it.
 */
export const profitClass = (lira: number) => (lira < 0 ? 'text-red-ink' : 'text-green-ink')

/** Profit with its sign; 0 is shown as "+0". */
export const Net = ({ lira }: { lira: number }) => (
  <span className={`font-medium tabular-nums ${profitClass(lira)}`}>
    {lira < 0 ? '' : '+'}
    {formatTlWhole(lira)}
  </span>
)

interface BarProps {
  /**
   * Shown as the browser's tooltip; the bar itself has no text.
   */
  title?: string
  /** 1 fills the track. */
  share: number
  /**
   * A background class such as bg-green, used for the filled part only.
   */
  tone: string
}

/**
 * The share is clamped to 0 to 100 percent: 0.4 gives 40%, 1.25 gives 100% and -0.2 gives 0%. The
 * lower bound matters because CSS ignores a negative width, and the inner block would then fill
 * the whole track.
 */
export const Bar = ({ title, share, tone }: BarProps) => (
  <span title={title} className="block h-2.5 overflow-hidden rounded-full bg-line">
    <span className={`block h-full ${tone}`} style={{ width: `${Math.min(100, Math.max(0, share * 100))}%` }} />
  </span>
)

/** A count or a sum, with a related value below. */
const TwoLines = ({
  children,
  below,
  tone = 'text-green-ink',
}: {
  children: ReactNode
  /**
   * Only null removes the second line. An empty string or undefined would still render its block.
   */
  below: ReactNode
  tone?: string
}) => (
  <>
    {children}
    {below !== null && <span className={`block text-xs ${tone}`}>{below}</span>}
  </>
)

/**
 * The default lets optional sums be passed straight in: undefined is shown as a formatted zero.
 */
const tinted = (tone: string, lira = 0) => <span className={tone}>{formatTlWhole(lira)}</span>

/** Leave days and new customers, which have no columns of their own. */
const Presence = ({ leaveDays, customers }: { leaveDays: number; customers: number }) => (
  <span className="flex gap-3 font-normal text-xs">
    <span className={leaveDays > 0 ? 'text-orange-ink' : 'text-faint'}>Izin {leaveDays} gun</span>
    <span className={customers > 0 ? 'text-blue-ink' : 'text-faint'}>Musteri {customers}</span>
  </span>
)

/**
 * The owner gets a crown in place of initials. The icon is hidden from screen readers because the
 * "Sahip" badge next to the name says the same in words.
 */
const Person = ({ row }: { row: StaffAccountingRow }) => (
  <span className="flex items-center gap-3">
    {row.isOwner ? (
      <span className="flex size-10 shrink-0 items-center justify-center rounded-full bg-amber-soft text-amber-ink">
        <Crown size={18} aria-hidden />
      </span>
    ) : (
      <Initials names={[row.firstName, row.lastName]} />
    )}
    <span>
      {row.firstName} {row.lastName} {row.isOwner && <ToneBadge tone="amber">Sahip</ToneBadge>}
      {row.title && <span className="block font-normal text-faint text-sm">{row.title}</span>}
      <Presence leaveDays={row.leaveDays} customers={row.registeredCustomerCount} />
    </span>
  </span>
)

/**
 * The widest tables show all columns. Narrower ones leave out details first, and list them under the employee's name.
 */
export const staffColumns = (totals: StaffAccountingTotals): Column<StaffAccountingRow>[] => [
  {
    header: 'Personel',
    className: 'w-full',
    total: (
      <>
        TOPLAM
        <Presence leaveDays={totals.totalLeaveDays} customers={totals.totalRegisteredCustomers} />
      </>
    ),
    cell: row => <Person row={row} />,
  },
  {
    header: 'Randevu',
    from: 'md',
    className: 'money',
    total: `${totals.totalCompletedAppointments}/${totals.totalAppointments}`,
    // The note is plain text and leaves out the appointment revenue that the cell adds below: 3
    // completed of 5 gives "3/5".
    note: row => `${row.completedAppointmentCount}/${row.appointmentCount}`,
    cell: row => (
      <TwoLines below={formatTlWhole(row.appointmentRevenue)}>
        {row.completedAppointmentCount}/{row.appointmentCount}
      </TwoLines>
    ),
  },
  {
    header: 'Paket',
    from: '2xl',
    className: 'money',
    total: String(totals.totalPackageSales),
    note: row => String(row.packageSalesCount),
    cell: row => <TwoLines below={formatTlWhole(row.packageSalesAmount)}>{row.packageSalesCount}</TwoLines>,
  },
  {
    header: 'Urun',
    from: '2xl',
    className: 'money',
    total: String(totals.totalProductSales),
    note: row => String(row.productSalesCount),
    cell: row => <TwoLines below={formatTlWhole(row.productSalesAmount)}>{row.productSalesCount}</TwoLines>,
  },
  {
    header: 'Resto',
    from: '2xl',
    className: 'money',
    total: String(totals.totalRestoSales ?? 0),
    // The restaurant count may be missing, unlike the package and product counts, which are used
    // without a fallback. Total, note and cell each need their own.
    note: row => String(row.restoSalesCount ?? 0),
    cell: row => <TwoLines below={formatTlWhole(row.restoSalesAmount)}>{row.restoSalesCount ?? 0}</TwoLines>,
  },
  {
    header: 'Komisyon',
    from: 'lg',
    hasNote: false,
    hasTotalNote: true,
    className: 'money',
    total: formatTlWhole(totals.totalCommission),
    // The rate is faint because it explains the sum above it, whereas the second line of the sales
    // columns is a sum of its own and keeps the green default.
    cell: row => (
      <TwoLines below={formatPercent(row.commissionRate)} tone="text-faint">
        {formatTlWhole(row.commissionEarned)}
      </TwoLines>
    ),
  },
  {
    header: 'Maas',
    from: 'lg',
    hasNote: false,
    hasTotalNote: true,
    className: 'money',
    total: formatTlWhole(totals.totalSalary),
    // A missing payment day becomes 0 and then null, so TwoLines shows the salary alone. Day 15
    // adds "15. gun" below it.
    cell: ({ monthlySalary, salaryPaymentDay = 0 }) => (
      <TwoLines below={salaryPaymentDay > 0 ? `${salaryPaymentDay}. gun` : null} tone="text-faint">
        {formatTlWhole(monthlySalary)}
      </TwoLines>
    ),
  },
  {
    header: 'Gider',
    from: 'xl',
    hasNote: false,
    hasTotalNote: true,
    className: 'money',
    total: tinted('text-orange-ink', totals.totalExpenses),
    cell: ({ expenseAmount }) => tinted('text-orange-ink', expenseAmount),
  },
  {
    header: 'Hesap Geliri',
    from: 'xl',
    hasNote: false,
    hasTotalNote: true,
    className: 'money',
    total: tinted('text-blue-ink', totals.totalTransactionIncome),
    cell: ({ transactionIncomeAmount }) => tinted('text-blue-ink', transactionIncomeAmount),
  },
  {
    header: 'Gelir',
    className: 'money',
    total: tinted('text-green-ink', totals.totalRevenue),
    // Takes the ready-made total from the row, as the cost and profit columns do; nothing here
    // adds up the other columns.
    cell: ({ totalRevenue }) => tinted('text-green-ink', totalRevenue),
  },
  {
    header: 'Maliyet',
    from: 'sm',
    className: 'money',
    total: tinted('text-red-ink', totals.totalCost),
    cell: ({ totalCost }) => tinted('text-red-ink', totalCost),
  },
  {
    header: 'Karlilik',
    className: 'money',
    total: tinted(profitClass(totals.totalNetProfitability), totals.totalNetProfitability),
    // Net adds the plus sign in the rows. The total shares its colour rule through profitClass but
    // shows no plus.
    cell: ({ netProfitability }) => <Net lira={netProfitability} />,
  },
]
