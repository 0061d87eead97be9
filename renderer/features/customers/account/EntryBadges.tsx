/*
 * Draws up to two badges next to an entry: one if it was corrected, with the time of the last
 * correction as its tooltip, and one if isUndone says it was taken back. An entry can carry both.
 */
import type { CustomerAccountTransaction } from '@/services/api/customerAccounts'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { isUndone } from './entryRules'

/** Marks corrected and cancelled entries. */
export function EntryBadges({ entry }: { entry: CustomerAccountTransaction }) {
  // A missing count is read as 0, so such an entry gets no correction badge.
  const { correctionCount = 0, lastCorrectedAt } = entry
  return (
    <>
      {correctionCount > 0 && (
        <ToneBadge
          tone="purple"
          title={lastCorrectedAt ? `Son düzeltme: ${formatTime(lastCorrectedAt, 'dd.MM.yyyy HH:mm')}` : 'Düzeltildi'}
        >
          Düzeltildi
        </ToneBadge>
      )}
      {isUndone(entry) && <ToneBadge tone="orange">İptal edildi</ToneBadge>}
    </>
  )
}
