import type { ConsultingCase } from '@/services/api/consulting'
import { ConsultingCaseStatus as Status } from '@/services/enums/consulting'

export const isClosed = ({ status }: Pick<ConsultingCase, 'status'>) =>
  status === Status.Completed || status === Status.Cancelled

/** What can be done with a case. Its end, its bill and its removal are the owner's. */
export const caseActions = (detail: Pick<ConsultingCase, 'status' | 'isInvoiced'>, isOwner: boolean) => ({
  move: detail.status === Status.Active,
  close: isOwner && detail.status === Status.Active,
  reopen: isOwner && isClosed(detail),
  invoice: isOwner && !detail.isInvoiced,
  remove: isOwner,
})

type StagePlace = 'passed' | 'current' | 'ahead'

/** Where each stage stands on the way of a case. One whose stage is unknown has passed none. */
export function stagePlaces({
  stages,
  currentStageId,
}: Pick<ConsultingCase, 'stages' | 'currentStageId'>): StagePlace[] {
  const current = stages.findIndex(({ id }) => id === currentStageId)
  return stages.map((_, index) => (index === current ? 'current' : index < current ? 'passed' : 'ahead'))
}
