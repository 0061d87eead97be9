import type { ConsultingCase } from '@/services/api/consulting'
import { ConsultingCaseStatus as Status } from '@/services/enums/consulting'

export const isClosed = ({ status }: Pick<ConsultingCase, 'status'>) =>
  status === Status.Completed || status === Status.Cancelled

/** What can be done with a case. Only the owner may close, reopen, invoice or delete it. */
export const caseActions = (detail: Pick<ConsultingCase, 'status' | 'isInvoiced'>, isOwner: boolean) => ({
  move: detail.status === Status.Active,
  close: isOwner && detail.status === Status.Active,
  reopen: isOwner && isClosed(detail),
  invoice: isOwner && !detail.isInvoiced,
  remove: isOwner,
})

type StagePlace = 'passed' | 'current' | 'ahead'

/** Position of each stage relative to the case's current stage. If that is unknown, all stages lie ahead. */
export function stagePlaces({
  stages,
  currentStageId,
}: Pick<ConsultingCase, 'stages' | 'currentStageId'>): StagePlace[] {
  const current = stages.findIndex(({ id }) => id === currentStageId)
  return stages.map((_, index) => (index === current ? 'current' : index < current ? 'passed' : 'ahead'))
}
