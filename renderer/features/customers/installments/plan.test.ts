/*
 * Checks how the typed fields of a plan become a request, or null when they don't make one. Each
 * row lays its changed fields over one shared starting form, so it names only what differs from a
 * valid plan.
 */
import { expect, test } from 'vitest'
import { InstallmentPlanBasis as Basis } from '@/services/enums/customers'
import { initialPlanForm, type PlanForm, toPlanRequest } from './plan'

/**
 * Months count from 0, so this is 20 December and the next month falls in the next year.
 */
const start = initialPlanForm(new Date(2026, 11, 20))

test('a plan begins with the whole debt, in one payment on the first of the next month', () => {
  expect(toPlanRequest(start)).toEqual({
    basis: Basis.FullDebt,
    installmentCount: 1,
    startDate: '2027-01-01',
    dayOfMonth: 1,
    amount: null,
    sourceTransactionIds: null,
    description: null,
  })
})

test.each<[Partial<PlanForm>, object | null]>([
  [{ installmentCount: '3.7' }, { installmentCount: 3 }],
  [{ installmentCount: 'abc' }, null],
  [{ installmentCount: '0' }, null],
  [{ dayOfMonth: '32' }, null],
  [{ dayOfMonth: '' }, null],
  [{ startDate: '' }, null],
  [{ basis: Basis.Amount }, null],
  [
    { basis: Basis.Amount, amount: 300, chargeIds: ['c1'] },
    { amount: 300, sourceTransactionIds: null },
  ],
  [{ basis: Basis.Sales, amount: 300 }, null],
  [
    { basis: Basis.Sales, amount: 300, chargeIds: ['c2', 'c1'] },
    { amount: null, sourceTransactionIds: ['c2', 'c1'] },
  ],
])('%o asks for %o', (fields, expected) => {
  const request = toPlanRequest({ ...start, ...fields })
  // toMatchObject compares only the fields named in the row; the rest of the request may hold
  // anything.
  if (expected) expect(request).toMatchObject(expected)
  else expect(request).toBeNull()
})
