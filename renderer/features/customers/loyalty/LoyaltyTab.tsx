/*
 * Shows a customer's points, their totals and the paged history, and opens the dialog that changes
 * the points. One query brings the summary and the page of movements together, and the parts below
 * draw from that answer. The tab itself keeps only the page number and the dialog's mode.
 * PointsActions sets the mode, which opens the dialog, and closing it sets the mode back to null.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Gift, SlidersHorizontal } from 'lucide-react'
import { useState } from 'react'
import { formatPoints } from '@/features/loyalty/ruleTexts'
import type { Customer } from '@/services/api/customers'
import { type CustomerLoyaltySummary, customerLoyaltyQuery } from '@/services/api/loyalty'
import { normalizePagedList } from '@/services/lists'
import { useIsOwner } from '@/services/session'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import { FigureCard } from '@/ui/FigureCard'
import { LoadingState } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { StepPager } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { formatInteger } from '@/utils/numbers'
import { LOYALTY_SETTINGS_LINK } from '@/utils/paths'
import { LoyaltyHistory } from './LoyaltyHistory'
import { LoyaltyPointsDialog } from './LoyaltyPointsDialog'
import type { PointsMode } from './points'

const PAGE_SIZE = 20

/** The "Sadakat" tab: the customer's points and their history. */
export function LoyaltyTab({ customer }: { customer: Customer }) {
  const [page, setPage] = useState(1)
  // Kept apart from useQuery because the dialog's seen facts are tied to this same query, page
  // included.
  const query = customerLoyaltyQuery(customer.id, page, PAGE_SIZE)
  // The previous answer stays on screen while another page loads, so turning a page doesn't
  // replace the whole tab with the loading message.
  const loyalty = useQuery({ ...query, placeholderData: keepPreviousData })
  // Null means closed; a mode both opens the dialog and tells it what to do.
  const [dialog, setDialog] = useState<PointsMode | null>(null)

  // With 20 to a page, 41 movements fill three pages. If a refetch finds only 40, page 3 is gone
  // and the tab moves to page 2. Placeholder data is left out of this check because it belongs to
  // the page shown before. Setting the state during render makes React render again at once,
  // before the children.
  const { totalPages } = normalizePagedList(loyalty.data, PAGE_SIZE)
  // After a refetch, the shown page may no longer exist.
  if (loyalty.data && !loyalty.isPlaceholderData && page > totalPages) setPage(totalPages)

  return (
    <QueryView
      query={loyalty}
      loading={<LoadingState message="Yükleniyor..." />}
      errorText="Sadakat bilgisi yüklenemedi."
    >
      {summary => {
        // A missing balance counts as 0, here as well as in PointsFigures, so the dialog, the
        // buttons and the card start from the same number.
        const { balance = 0 } = summary
        return (
          <>
            {!summary.isProgramEnabled && <ProgrammeOffNote />}
            <PointsFigures summary={summary} />
            <PointsActions balance={balance} isProgramEnabled={summary.isProgramEnabled} onOpen={setDialog} />
            <h3 className="mb-3 font-semibold text-lg">Puan Hareketleri ({formatInteger(summary.totalCount)} kayıt)</h3>
            <LoyaltyHistory transactions={summary.items} />
            <StepPager page={page} totalPages={totalPages} onPageChange={setPage} />
            {dialog && (
              <LoyaltyPointsDialog
                mode={dialog}
                customer={customer}
                balance={balance}
                seen={factsIn(query, now => now.balance)}
                onClose={() => setDialog(null)}
              />
            )}
          </>
        )
      }}
    </QueryView>
  )
}

/**
 * Owners get a button that leads to the settings. Others only read that the owner can switch the
 * program on.
 */
function ProgrammeOffNote() {
  const isOwner = useIsOwner()
  const navigate = useWorkspaceNavigate()
  return (
    <Notice tone="amber" className="mb-4 flex flex-wrap items-center gap-3">
      <div className="min-w-64 flex-1">
        <p className="font-medium">Müşteri sadakat programı kapalı.</p>
        <p className="text-sm">
          Program kapalıyken puan kazanılmaz, kullanılamaz ve düzeltilemez; geçmiş hareketler görüntülenebilir.
          {!isOwner && ' Programı işletme sahibi Sistem Ayarları → Müşteri Sadakat Programı kartından açabilir.'}
        </p>
      </div>
      {isOwner && (
        <Button look="secondary" onClick={() => navigate(LOYALTY_SETTINGS_LINK, 'Sistem Ayarları')}>
          Programı Ayarlar'dan Aç
        </Button>
      )}
    </Notice>
  )
}

function PointsFigures({ summary }: { summary: CustomerLoyaltySummary }) {
  const { balance = 0, totalEarned, totalRedeemed } = summary
  // A balance falls below zero when points are taken back after they were spent. The card then
  // turns red and explains this in its note.
  const isNegative = balance < 0
  return (
    <div className="grid gap-4 cw-xs:grid-cols-3">
      <FigureCard
        label="Puan Bakiyesi"
        value={formatPoints(balance)}
        tone={isNegative ? 'red' : 'amber'}
        isTinted
        note={isNegative && 'Bakiye eksi: iptal/iade nedeniyle geri alınan puan önceden kullanılmış.'}
      />
      <FigureCard label="Toplam Kazanılan" value={formatPoints(totalEarned)} />
      <FigureCard label="Toplam Kullanılan" value={formatPoints(totalRedeemed)} />
    </div>
  )
}

interface PointsActionsProps {
  balance: number
  isProgramEnabled: boolean
  onOpen: (mode: PointsMode) => void
}

/**
 * Redeeming needs the program switched on and a balance above 0. Correcting is for owners and
 * needs only the program, so a balance of 0 or less can still be raised.
 */
function PointsActions({ balance, isProgramEnabled, onOpen }: PointsActionsProps) {
  const isOwner = useIsOwner()
  // This note comes before emptyNote in the redeem button's title: with the program off and no
  // points, the user reads about the program.
  const offNote = isProgramEnabled ? undefined : 'Sadakat programı kapalı'
  const emptyNote = balance > 0 ? undefined : 'Kullanılabilir puan yok'
  return (
    <div className="my-6 flex flex-wrap gap-3">
      <Button
        icon={Gift}
        disabled={!isProgramEnabled || balance <= 0}
        title={offNote ?? emptyNote}
        onClick={() => onOpen('redeem')}
      >
        Puan Kullan
      </Button>
      {isOwner && (
        <Button
          look="secondary"
          icon={SlidersHorizontal}
          disabled={!isProgramEnabled}
          title={offNote}
          onClick={() => onOpen('adjust')}
        >
          Puan Düzelt
        </Button>
      )}
    </div>
  )
}
