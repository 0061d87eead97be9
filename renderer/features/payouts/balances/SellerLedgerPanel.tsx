import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type SellerLedger, type SellerLedgerEntry, sellerLedgerQuery } from '@/services/api/marketplaceAdmin'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { Notice } from '@/ui/Notice'
import { Panel } from '@/ui/Panel'
import { ServerView } from '@/ui/ServerView'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { formatIstanbulDateTime } from '@/utils/dates'
import { marketplaceLoadText, NOT_ENABLED } from '../errorTexts'
import { formatAmount, formatKurus, LEDGER_KIND_LABELS, labelOrUnknown, sellerBalanceSummary } from '../vocabulary'
import { analyzeLedgerEntry, ledgerEntryNote, ledgerInfoLines } from './ledgerEntries'
import { ManualDebtForm } from './ManualDebtForm'
import { ReverseDebtDialog } from './ReverseDebtDialog'

interface SellerLedgerPanelProps {
  tenantId: string
  tenantName: string
  onShowPayments: () => void
}

/** The account of one seller, entry by entry. */
export function SellerLedgerPanel({ tenantId, tenantName, onShowPayments }: SellerLedgerPanelProps) {
  const [reversedId, setReversedId] = useState<string | null>(null)
  const query = useQuery({ ...sellerLedgerQuery(tenantId), retry: retryUnlessRefused })
  const entries = query.data?.entries ?? []
  return (
    <Panel
      title={tenantName || 'Seçili işletme'}
      actions={
        <Button look="quiet" size="sm" onClick={onShowPayments}>
          Ödemelerini gör
        </Button>
      }
    >
      {/* Outside of `ServerView`, so that typed values stay while another business's ledger is loaded. */}
      {query.data && <LedgerSummary ledger={query.data} tenantId={tenantId} />}
      <ManualDebtForm tenantId={tenantId} tenantName={tenantName} />
      <ServerView
        query={{ ...query, data: query.data && entries }}
        errorTitle="Defter yüklenemedi"
        errorText={marketplaceLoadText}
        missing={NOT_ENABLED}
        empty="Defter kaydı yok."
      >
        {shown => (
          <DataTable label="Defter" rows={shown} columns={columnsFor(entries, ({ id }) => setReversedId(id))} />
        )}
      </ServerView>
      {reversedId && (
        <ReverseDebtDialog
          key={reversedId}
          entry={entries.find(({ id }) => id === reversedId)}
          tenantId={tenantId}
          tenantName={tenantName}
          onClose={() => setReversedId(null)}
        />
      )}
    </Panel>
  )
}

function LedgerSummary({ ledger, tenantId }: { ledger: SellerLedger; tenantId: string }) {
  const own = ledger.balances?.find(balance => balance.tenantId === tenantId)
  const { isCredit, label, amount } = sellerBalanceSummary(own ?? {})
  const lines = ledgerInfoLines(ledger)
  return (
    <>
      <p className={`mb-3 font-medium ${isCredit ? 'text-green-ink' : ''}`}>
        {label}: {formatAmount(amount)}
      </p>
      {lines.length > 0 && (
        <Notice tone="blue" className="mb-3">
          {lines.join('\n')}
        </Notice>
      )}
    </>
  )
}

const columnsFor = (
  ledger: readonly SellerLedgerEntry[],
  onReverse: (entry: SellerLedgerEntry) => void,
): Column<SellerLedgerEntry>[] => [
  {
    header: 'Tarih',
    cell: entry => (
      <>
        {formatIstanbulDateTime(entry.createdAt)}
        <span className="block font-mono text-faint text-xs">{analyzeLedgerEntry(entry).shortId}</span>
      </>
    ),
  },
  { header: 'Tür', from: 'xl', cell: ({ kind }) => labelOrUnknown(LEDGER_KIND_LABELS, kind) },
  {
    header: 'Tutar',
    className: 'money',
    cell: ({ amount }) => (
      <span className={amount > 0 ? 'text-red-ink' : 'text-green-ink'}>
        {amount > 0 && '+'}
        {formatAmount(amount)}
      </span>
    ),
  },
  {
    header: 'Kalan',
    from: 'xl',
    className: 'money',
    cell: entry => {
      const { isDebt, remainingKurus } = analyzeLedgerEntry(entry)
      return isDebt ? formatKurus(remainingKurus) : '-'
    },
  },
  {
    header: 'İptal edilebilir',
    from: 'xl',
    className: 'money',
    cell: entry => {
      const { isDebt, reversibleKurus } = analyzeLedgerEntry(entry)
      return isDebt ? formatKurus(reversibleKurus) : '-'
    },
  },
  {
    header: 'Gerekçe',
    cell: entry => {
      const note = ledgerEntryNote(entry, ledger)
      return (
        <div className="wrap-anywhere">
          {entry.reason}
          {note && <span className="block text-amber-ink text-xs">{note}</span>}
        </div>
      )
    },
  },
  {
    header: '',
    isActions: true,
    cell: entry =>
      analyzeLedgerEntry(entry).reversibleKurus > 0 && (
        <Button look="secondary" size="sm" className="whitespace-normal!" onClick={() => onReverse(entry)}>
          Borç kaydını iptal et
        </Button>
      ),
  },
]
