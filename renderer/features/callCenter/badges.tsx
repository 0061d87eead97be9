/*
 * Turns codes of calls and notes, and the due date of a callback, into coloured badges. The code
 * badges look up a label and a tone; a code without a label is shown as its number after a general
 * word, such as "Durum 9" if 9 has none.
 */
import type { ScheduledCallback } from '@/services/api/callCenter'
import {
  CALL_NOTE_TYPE_LABELS,
  CALL_OUTCOME_LABELS,
  CALL_PROVIDER_LABELS,
  CALL_STATUS_LABELS,
  CallNoteType,
  type CallOutcome,
  CallProvider,
  type CallStatus,
  callOutcomeTone,
  callStatusTone,
} from '@/services/enums/calls'
import { type BadgeTone, labelledPill, ToneBadge } from '@/ui/ToneBadge'
import { turkeyDayOf } from '@/utils/days'

export const CallMethodBadge = labelledPill(
  CALL_PROVIDER_LABELS,
  { [CallProvider.Netsantral]: 'purple', [CallProvider.TelLink]: 'gray', [CallProvider.Manual]: 'gray' },
  { unknownLabel: code => `Yöntem ${code}` },
)

export const NoteTypeBadge = labelledPill(
  CALL_NOTE_TYPE_LABELS,
  {
    [CallNoteType.Note]: 'gray',
    [CallNoteType.Complaint]: 'red',
    [CallNoteType.Request]: 'purple',
    [CallNoteType.Feedback]: 'blue',
  },
  { unknownLabel: code => `Tür ${code}` },
)

export const CallStatusBadge = ({ value }: { value: CallStatus }) => (
  <ToneBadge tone={callStatusTone(value)}>{CALL_STATUS_LABELS[value] ?? `Durum ${value}`}</ToneBadge>
)

/**
 * Tests for a truthy value, so 0 counts as no result, just like null and undefined.
 */
export const CallOutcomeBadge = ({ value }: { value: CallOutcome | null | undefined }) =>
  value ? (
    <ToneBadge tone={callOutcomeTone(value)}>{CALL_OUTCOME_LABELS[value] ?? `Sonuç ${value}`}</ToneBadge>
  ) : (
    <ToneBadge tone="gray">Sonuç girilmedi</ToneBadge>
  )

interface Badge {
  label: string
  tone: BadgeTone
}

/** Whether a callback is late or due today, by the calendar in Turkey. */
export function dueBadge(dueAt: string | null | undefined, isOverdue: boolean, now = new Date()): Badge | undefined {
  // Comes first, so a callback of this morning that is already overdue shows "Gecikti" and not
  // "Bugün".
  if (isOverdue) return { label: 'Gecikti', tone: 'red' }
  // Compares calendar days, not hours: a date of 22:30 UTC is 01:30 in Turkey and belongs to the
  // next day there. Any other day, or no date, gives undefined and so no badge.
  if (dueAt && turkeyDayOf(dueAt) === turkeyDayOf(now)) return { label: 'Bugün', tone: 'amber' }
}

export function CallbackDueBadge({ callback }: { callback: ScheduledCallback }) {
  const badge = dueBadge(callback.dueAt, callback.isOverdue)
  return badge && <ToneBadge tone={badge.tone}>{badge.label}</ToneBadge>
}
