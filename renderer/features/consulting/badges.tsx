/*
 * Gives the consulting screens one place that decides how statuses look. Most badges pair a table
 * of labels with a table of tones through labelledPill, so a status has the same colour wherever
 * its badge is used. Documents need a small wrapper because expiry overrides their stored status.
 * The colour dot and the stage age are drawn by hand, since they show an office's own colour and a
 * number of days.
 */
import { Clock, TriangleAlert } from 'lucide-react'
import type { CaseSummary, ConsultingDocument } from '@/services/api/consulting'
import {
  CASE_INSTALLMENT_STATUS_LABELS,
  CASE_OUTCOME_LABELS,
  CASE_STATUS_LABELS,
  CaseOutcome,
  ConsultingCaseStatus as CaseStatus,
  CaseTaskStatus,
  DOCUMENT_STATUS_LABELS,
  ConsultingDocumentStatus as DocumentStatus,
  LEAD_STATUS_LABELS,
  ConsultingLeadStatus as LeadStatus,
  MEETING_STATUS_LABELS,
  ConsultingAppointmentStatus as MeetingStatus,
  ConsultingPaymentStatus as PaymentStatus,
  PRIORITY_LABELS,
  TASK_STATUS_LABELS,
} from '@/services/enums/consulting'
import { type BadgeTone, labelledPill } from '@/ui/ToneBadge'
import { PRIORITY_TONES } from './priority'

// A record comes with its own label: `<CaseStatusBadge value={status} label={statusName} />`.

export const CaseStatusBadge = labelledPill(CASE_STATUS_LABELS, {
  [CaseStatus.Active]: 'blue',
  [CaseStatus.OnHold]: 'amber',
  [CaseStatus.Completed]: 'green',
  [CaseStatus.Cancelled]: 'red',
})

export const OutcomeBadge = labelledPill(CASE_OUTCOME_LABELS, {
  [CaseOutcome.Undetermined]: 'gray',
  [CaseOutcome.Approved]: 'green',
  [CaseOutcome.Rejected]: 'red',
  [CaseOutcome.Withdrawn]: 'orange',
  [CaseOutcome.Partial]: 'amber',
})

/**
 * The tones are imported from the priority module, so a change of colour belongs there.
 */
export const PriorityBadge = labelledPill(PRIORITY_LABELS, PRIORITY_TONES)

/**
 * Kept private so that other modules go through DocumentStatusBadge and its expiry check. A
 * document that was approved but has expired is shown in orange and not green; its own statusName
 * is left out then, as it would still name the stored status.
 */
const DocumentBadge = labelledPill(DOCUMENT_STATUS_LABELS, {
  [DocumentStatus.Missing]: 'gray',
  [DocumentStatus.Received]: 'blue',
  [DocumentStatus.Approved]: 'green',
  [DocumentStatus.Rejected]: 'red',
  [DocumentStatus.Expired]: 'orange',
})

/** An expired document is shown as expired, whatever status an employee gave it. */
export const DocumentStatusBadge = ({ document }: { document: ConsultingDocument }) =>
  document.isExpired ? (
    <DocumentBadge value={DocumentStatus.Expired} />
  ) : (
    <DocumentBadge value={document.status} label={document.statusName} />
  )

export const LeadStatusBadge = labelledPill(LEAD_STATUS_LABELS, {
  [LeadStatus.New]: 'blue',
  [LeadStatus.Contacted]: 'indigo',
  [LeadStatus.Qualified]: 'purple',
  [LeadStatus.ProposalSent]: 'amber',
  [LeadStatus.Won]: 'green',
  [LeadStatus.Lost]: 'red',
})

export const TaskStatusBadge = labelledPill(TASK_STATUS_LABELS, {
  [CaseTaskStatus.Pending]: 'gray',
  [CaseTaskStatus.InProgress]: 'blue',
  [CaseTaskStatus.Completed]: 'green',
  [CaseTaskStatus.Cancelled]: 'red',
})

/**
 * Exported apart from the badge because the month calendar colours its entries with the same
 * tones. The full Record makes TypeScript demand a tone for each member of the enum, so a new
 * status cannot be forgotten here.
 */
export const MEETING_STATUS_TONES: Record<MeetingStatus, BadgeTone> = {
  [MeetingStatus.Planned]: 'blue',
  [MeetingStatus.Completed]: 'green',
  [MeetingStatus.NoShow]: 'amber',
  [MeetingStatus.Cancelled]: 'red',
}
export const MeetingStatusBadge = labelledPill(MEETING_STATUS_LABELS, MEETING_STATUS_TONES)

/**
 * Built on the general payment statuses, but with the labels meant for instalments of a case.
 */
export const CaseInstallmentStatusBadge = labelledPill(CASE_INSTALLMENT_STATUS_LABELS, {
  [PaymentStatus.Pending]: 'gray',
  [PaymentStatus.PartiallyPaid]: 'amber',
  [PaymentStatus.Paid]: 'green',
  [PaymentStatus.Cancelled]: 'red',
})

/** The colour that the office gave a stage or type. */
export const ColorDot = ({ color }: { color?: string | null }) => (
  <span
    aria-hidden
    className="inline-block size-2.5 shrink-0 rounded-full bg-gray"
    style={color ? { backgroundColor: color } : undefined}
  />
)

/** How long a case has been in its stage. */
export function StageAgeBadge({ row }: { row: Pick<CaseSummary, 'daysInStage' | 'isStageOverdue'> }) {
  // Whether the stage is overdue comes with the row and is not worked out from the days. A row
  // with 12 days that is overdue shows a red triangle and "12 gün (SLA aşıldı)"; otherwise it
  // shows a faint clock and "12 gün", since React renders nothing for false.
  const Icon = row.isStageOverdue ? TriangleAlert : Clock
  return (
    <span className={`inline-flex items-center gap-1 ${row.isStageOverdue ? 'text-red-ink' : 'text-faint'}`}>
      <Icon size={14} aria-hidden className="shrink-0" />
      {row.daysInStage} gün{row.isStageOverdue && ' (SLA aşıldı)'}
    </span>
  )
}
