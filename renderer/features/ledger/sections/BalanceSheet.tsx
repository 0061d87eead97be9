import { useQuery } from '@tanstack/react-query'
import { TriangleAlert } from 'lucide-react'
import { accountingReportsApi, type BalanceSheetBlock, balanceSheetQuery } from '@/services/api/ledger'
import { DateInput } from '@/ui/DateInput'
import { Notice } from '@/ui/Notice'
import { useCalendarDay } from '@/ui/useCalendarFilters'
import { formatReportAmount } from '../amounts'
import { ReportFrame } from './ReportFrame'

const SIDE = 'h-fit space-y-5 rounded-lg border border-line bg-surface p-5'
const TOTAL = 'flex justify-between gap-4 border-t-2 border-line-strong pt-3 font-bold'

export function BalanceSheetSection() {
  const { day, setDay } = useCalendarDay()
  return (
    <ReportFrame
      query={useQuery(balanceSheetQuery(day))}
      load={format => accountingReportsApi.exportBalanceSheet({ asOfDate: day, format })}
      fileName={`Bilanco_${day}`}
      parameters={
        <>
          <DateInput aria-label="Bilanço tarihi" className="w-40!" value={day} onValueChange={setDay} />
          tarihi itibariyle
        </>
      }
    >
      {({ assets, liabilities, equity, totalAssets, totalLiabilitiesAndEquity, isBalanced }) => (
        <div className="grid gap-4 cw-lg:grid-cols-2">
          <section className={SIDE}>
            <Block title="VARLIKLAR" block={assets} tone="text-blue-ink" />
            <p className={TOTAL}>
              Toplam Varlıklar
              <span className="text-blue-ink tabular-nums">{formatReportAmount(totalAssets)}</span>
            </p>
          </section>
          <section className={SIDE}>
            <Block title="YÜKÜMLÜLÜKLER" block={liabilities} tone="text-red-ink" />
            <Block title="ÖZSERMAYE" block={equity} tone="text-red-ink" />
            <p className={TOTAL}>
              Toplam Yükümlülükler + Özsermaye
              <span className="text-red-ink tabular-nums">{formatReportAmount(totalLiabilitiesAndEquity)}</span>
            </p>
            {!isBalanced && (
              <Notice tone="amber" role="alert" className="flex items-center gap-2">
                <TriangleAlert size={16} aria-hidden />
                Bilanço denk değil!
              </Notice>
            )}
          </section>
        </div>
      )}
    </ReportFrame>
  )
}

interface BlockProps {
  title: string
  block?: BalanceSheetBlock
  /** Colour class of the block's figures. */
  tone: string
}

const INDENT = { first: 8, each: 20 }

function Block({ title, block, tone }: BlockProps) {
  if (!block) return null
  return (
    <div>
      <h2 className="mb-2 font-bold">{title}</h2>
      <div className="space-y-4">
        {(block.groups ?? []).map(({ groupCode, groupName, accounts = [], total }) => (
          <div key={groupCode}>
            <h3 className="font-medium text-muted">{groupName}</h3>
            <ul>
              {accounts.map(({ accountCodeId, accountCode, accountName, balance, level }) => (
                <li
                  key={accountCodeId}
                  className={`flex justify-between gap-4 py-1 ${(level || 1) === 1 ? 'font-medium' : ''}`}
                  style={{ paddingLeft: INDENT.first + ((level || 1) - 1) * INDENT.each }}
                >
                  <span>
                    <span className="mr-2 font-mono text-faint text-sm">{accountCode}</span>
                    {accountName}
                  </span>
                  {/* Only the totals show a minus. */}
                  <span className={`shrink-0 tabular-nums ${tone}`}>{formatReportAmount(Math.abs(balance))}</span>
                </li>
              ))}
            </ul>
            <p className="mt-1 flex justify-between gap-4 border-line border-t pt-1 text-sm">
              Grup Toplamı
              <span className={`font-semibold tabular-nums ${tone}`}>{formatReportAmount(total)}</span>
            </p>
          </div>
        ))}
      </div>
    </div>
  )
}
