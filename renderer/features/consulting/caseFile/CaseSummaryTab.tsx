import type { ConsultingCase } from '@/services/api/consulting'
import { CaseFacts } from './CaseFacts'
import { StagePipeline } from './StagePipeline'

export const CaseSummaryTab = ({ detail }: { detail: ConsultingCase }) => (
  <>
    <StagePipeline detail={detail} />
    <CaseFacts detail={detail} />
  </>
)
