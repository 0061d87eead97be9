import { History } from 'lucide-react'
import type { ConsultingCase } from '@/services/api/consulting'
import { EmptyState } from '@/ui/EmptyState'
import { Panel } from '@/ui/Panel'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatLocalTime } from '@/utils/localTimes'
import { joined } from '@/utils/text'

export function CaseHistoryTab({ detail: { stageHistory } }: { detail: ConsultingCase }) {
  if (stageHistory.length === 0) return <EmptyState icon={History} title="Aşama geçmişi yok" />
  return (
    <Panel title="Aşama Geçmişi">
      <ol className="ml-1 space-y-5 border-line border-l-2 pl-5">
        {stageHistory.map(({ id, fromStageName, toStageName, daysInPreviousStage: days, ...entry }) => (
          <li key={id} className="relative">
            <span aria-hidden className="absolute top-1.5 -left-[1.65rem] size-3 rounded-full bg-accent" />
            <p className="flex flex-wrap items-center gap-2 font-medium">
              {fromStageName ? `${fromStageName} → ${toStageName}` : toStageName}
              {typeof days === 'number' && <ToneBadge tone="gray">Önceki aşamada {days} gün</ToneBadge>}
            </p>
            <p className="text-faint text-sm">{joined(' • ', formatLocalTime(entry.changedAt), entry.changedByName)}</p>
            {entry.note && <p className="wrap-anywhere">{entry.note}</p>}
          </li>
        ))}
      </ol>
    </Panel>
  )
}
