/*
 * Shows how the active consulting cases are spread over their stages, for one case type or for
 * all. The selected type feeds the query, and the result feeds both the total beside the filter
 * and the list of stages. Each stage gets a bar measured against the fullest stage, followed by
 * its average age and, where one is set, its limit in days.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { pipelineReportQuery, type StageShare } from '@/services/api/consultingReports'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { ShareBar } from '@/ui/ShareBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatMoney } from '@/utils/money'
import { formatNumber, percentOf } from '@/utils/numbers'
import { ColorDot } from '../badges'
import { CaseTypeField } from '../choices'

export function PipelineReportTab() {
  const [caseTypeId, setCaseTypeId] = useState('')
  // The empty string stands for all types and is sent as undefined. The previous result stays on
  // display while the query for a newly chosen type loads, so the list does not vanish at each
  // change.
  const pipeline = useQuery({ ...pipelineReportQuery(caseTypeId || undefined), placeholderData: keepPreviousData })
  return (
    <>
      <div className="flex flex-wrap items-end gap-4">
        <CaseTypeField
          label="Dosya Tipi"
          placeholder="Tüm tipler"
          className="w-64"
          value={caseTypeId}
          onValueChange={setCaseTypeId}
        />
        {pipeline.data && (
          <p className="py-2">
            Toplam <strong>{pipeline.data.totalCaseCount}</strong> aktif dosya
          </p>
        )}
      </div>
      <QueryView query={pipeline} errorText="Rapor yüklenemedi">
        {({ stages = [] }) => <Funnel stages={stages} showsType={!caseTypeId} />}
      </QueryView>
    </>
  )
}

/**
 * The type name appears beside a stage only when no single type is selected, since it would
 * otherwise repeat the filter.
 */
function Funnel({ stages, showsType }: { stages: readonly StageShare[]; showsType: boolean }) {
  // With counts of 8, 4 and 2, each bar is measured against 8, not against the sum of 14. The 1
  // keeps the divisor above zero when all counts are 0, and without it an empty list would give
  // -Infinity.
  const most = Math.max(1, ...stages.map(({ caseCount }) => caseCount))
  return (
    <Panel title="Aşama Hunisi" empty={stages.length === 0 && 'Aşama verisi yok'}>
      <ul className="space-y-4">
        {stages.map(stage => (
          <li key={stage.stageId}>
            <p className="flex flex-wrap items-center gap-2">
              <ColorDot color={stage.color} />
              <span className="font-medium">{stage.stageName}</span>
              {showsType && stage.caseTypeName && (
                <span className="min-w-0 truncate text-faint text-sm" title={stage.caseTypeName}>
                  ({stage.caseTypeName})
                </span>
              )}
              {stage.isSuccessStage && <ToneBadge tone="green">Başarı</ToneBadge>}
              <span className="ml-auto tabular-nums">
                {stage.caseCount} dosya • {formatMoney(stage.totalAmount)}
              </span>
            </p>
            <ShareBar percent={percentOf(stage.caseCount, most)} />
            <StageAge stage={stage} />
          </li>
        ))}
      </ul>
    </Panel>
  )
}

/**
 * A limit of 0 or none hides the limit text. The !! matters because React would print a bare 0.
 * The warning needs an average strictly above the limit: with a limit of 5, an average of 5 gives
 * none and 5.2 does.
 */
const StageAge = ({ stage: { averageDaysInStage = 0, slaDays } }: { stage: StageShare }) => (
  <p className="mt-1 text-faint text-sm">
    Ortalama aşamada kalma: {formatNumber(averageDaysInStage, 1)} gün
    {slaDays ? ` • SLA: ${slaDays} gün` : ''}
    {!!slaDays && averageDaysInStage > slaDays && <span className="text-red-ink"> • SLA aşımı</span>}
  </p>
)
