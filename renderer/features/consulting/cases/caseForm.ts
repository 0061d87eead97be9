/*
 * Converts a case into the values of its form and back into a request. Without a known case, the
 * form starts empty with normal priority. Dates are cut to their first ten characters, the day
 * part of an ISO text. The form type is derived from `caseFormValues`, but a field added there is
 * sent only if `toCaseInput` copies it too.
 */
import type { CaseInput, ConsultingCase } from '@/services/api/consulting'
import { ConsultingPriority } from '@/services/enums/consulting'
import { textOrNull } from '@/utils/text'

/** The fields that every form for a case has. */
export const caseFormValues = (known: Partial<ConsultingCase> = {}) => ({
  title: known.title ?? '',
  description: known.description ?? '',
  assignedStaffId: known.assignedStaffId ?? '',
  partnerId: known.partnerId ?? '',
  startDate: known.startDate?.slice(0, 10) ?? '',
  targetDate: known.targetDate?.slice(0, 10) ?? '',
  deadlineDate: known.deadlineDate?.slice(0, 10) ?? '',
  agreedFee: known.agreedFee ?? null,
  discountAmount: known.discountAmount ?? null,
  priority: String(known.priority ?? ConsultingPriority.Normal),
})
export type CaseFormValues = ReturnType<typeof caseFormValues>

/**
 * Emptied optional fields become null, while an amount of 0 stays 0. Priority is text in the form,
 * so "2" becomes 2 again.
 */
export const toCaseInput = (values: CaseFormValues): CaseInput => ({
  title: values.title.trim(),
  description: textOrNull(values.description),
  assignedStaffId: values.assignedStaffId || null,
  partnerId: values.partnerId || null,
  startDate: values.startDate || null,
  targetDate: values.targetDate || null,
  deadlineDate: values.deadlineDate || null,
  agreedFee: values.agreedFee,
  discountAmount: values.discountAmount,
  priority: Number(values.priority),
})
