/*
 * Turns a request's query into the period and branch of a report, and tests records against them.
 */
import type { DayRange } from '@/utils/days'
import { turkeyDayOf } from '@/utils/days'

/** The records that a report covers. A missing day leaves that end open. */
export interface Scope extends Partial<DayRange> {
  branchId?: string
  /** Only records without a branch. */
  unassignedOnly?: boolean
}

/**
 * Both ends are inclusive, and the time is first turned into its day in Turkey. ISO days sort
 * correctly as text.
 */
export const isWithin = ({ startDate = '', endDate = '' }: Scope, time: string) => {
  const day = turkeyDayOf(time)
  return day >= startDate && (!endDate || day <= endDate)
}

/**
 * unassignedOnly wins over a branchId; with neither, records of all branches match.
 */
const isOfBranch = ({ branchId, unassignedOnly }: Scope, row: { branchId: string | null }) =>
  unassignedOnly ? row.branchId === null : !branchId || row.branchId === branchId

export const covers = (scope: Scope, row: { branchId: string | null }, time: string) =>
  isOfBranch(scope, row) && isWithin(scope, time)

export function readScope(query: URLSearchParams): Scope {
  const asked = (name: string) => query.get(name) ?? undefined
  return {
    startDate: asked('startDate'),
    endDate: asked('endDate'),
    branchId: asked('branchId'),
    unassignedOnly: asked('unassignedOnly') === 'true',
  }
}
