/*
 * Renders the panel that unfolds under a report row: three blocks with appointments, sales and
 * costs, then a revenue bar. The figures come ready-made from the row; nothing is summed here,
 * only formatted. The bar needs the largest revenue of the whole report, which ReportContent
 * passes in and keeps at 1 or more, so the division is never by zero. Revenue of 5,000 against a
 * largest of 20,000 fills a quarter of the track.
 */
import type { ReactNode } from 'react'
import type { StaffAccountingRow } from '@/services/api/reports'
import { HIDDEN_FROM } from '@/ui/containerWidth'
import { formatTlWhole } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'
import { Bar, Net } from './staffColumns'

/**
 * Missing counts and sums become zero, so a row without restaurant figures still reads "0 adet /
 * ..." with a formatted zero. The defaults replace undefined only.
 */
const sales = (count = 0, lira = 0) => `${count} adet / ${formatTlWhole(lira)}`

/** Shown below an expanded row of the report: the parts of its figures. */
export function StaffDetail({ row, largestRevenue }: { row: StaffAccountingRow; largestRevenue: number }) {
  // Zero stands for "no payment day" and leaves out the bracket after the salary; 15 gives "(15.
  // gun)". The Maas column in staffColumns, set to appear from 'lg', shows the same day.
  const { salaryPaymentDay = 0 } = row
  return (
    <div className="space-y-4">
      <div className="grid gap-4 cw-md:grid-cols-3">
        <Block title="Randevu Detay">
          <Line label="Toplam:">{row.appointmentCount}</Line>
          <Line label="Tamamlanan:" tone="text-green-ink">
            {row.completedAppointmentCount}
          </Line>
          <Line label="Randevu Geliri:">{formatTlWhole(row.appointmentRevenue)}</Line>
        </Block>
        <Block title="Satis Detay">
          <Line label="Paket Satisi:">{sales(row.packageSalesCount, row.packageSalesAmount)}</Line>
          <Line label="Urun Satisi:">{sales(row.productSalesCount, row.productSalesAmount)}</Line>
          <Line label="Resto Satisi:">{sales(row.restoSalesCount, row.restoSalesAmount)}</Line>
          <Line label="Hesap Geliri:" tone="text-blue-ink">
            {formatTlWhole(row.transactionIncomeAmount)}
          </Line>
          <Line label="Toplam Gelir:" tone="text-green-ink">
            {formatTlWhole(row.totalRevenue)}
          </Line>
        </Block>
        <Block title="Maliyet Detay">
          <Line label="Maas:">
            {formatTlWhole(row.monthlySalary)}
            {salaryPaymentDay > 0 && <span className={HIDDEN_FROM.lg}> ({salaryPaymentDay}. gun)</span>}
          </Line>
          <Line label={`Komisyon (${formatPercent(row.commissionRate)}):`}>{formatTlWhole(row.commissionEarned)}</Line>
          <Line label="Giderler:" tone="text-orange-ink">
            {formatTlWhole(row.expenseAmount)}
          </Line>
          <Line label="Toplam Maliyet:" tone="text-red-ink">
            {formatTlWhole(row.totalCost)}
          </Line>
          <div className="mt-1 border-line border-t pt-1">
            <Line label="Net Karlilik:">
              <Net lira={row.netProfitability} />
            </Line>
          </div>
        </Block>
      </div>
      <div className="grid grid-cols-[4rem_1fr] items-center gap-3 text-sm">
        Gelir
        <Bar share={row.totalRevenue / largestRevenue} tone="bg-green" />
      </div>
    </div>
  )
}

/**
 * The children land inside a dl, so they should be Line elements, which supply the dt and dd
 * pairs.
 */
const Block = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="rounded-md border border-line bg-surface p-3">
    <h3 className="mb-1 font-semibold text-sm">{title}</h3>
    <dl className="text-sm">{children}</dl>
  </section>
)

/**
 * The tone is a class for the value alone; the label stays muted. Without one, the value keeps the
 * inherited colour.
 */
const Line = ({ label, tone = '', children }: { label: string; tone?: string; children: ReactNode }) => (
  <div className="flex justify-between gap-3">
    <dt className="text-muted">{label}</dt>
    <dd className={`tabular-nums ${tone}`}>{children}</dd>
  </div>
)
