/*
 * Tests the functions behind the maintenance screens without rendering anything: plan texts and
 * badges, the job lines of an appointment, and the totals, checks and permitted actions of a
 * receipt. The fixtures are shared at module level and varied by spreading, so a test must not
 * mutate them.
 */
import { expect, test } from 'vitest'
import type { MaintenancePlan, ServiceReceipt } from '@/services/api/maintenance'
import { changedJobs, type JobRow, refuseJobs, toJobRows } from './calendar/jobRows'
import { dueBadge, planText, reminderText } from './planText'
import { receiptActions } from './receipts/receiptActions'
import {
  draftOf,
  newDraft,
  type ReceiptDraft,
  receiptTotals,
  refuseDraft,
  toReceiptInput,
} from './receipts/receiptForm'

/**
 * Has no interval, because the cases add their own. The reminder's optional parts are all set, so
 * one expected text covers them together.
 */
const plan: MaintenancePlan = {
  id: 'p',
  equipmentId: 'e',
  nextDueDate: '2026-03-05T00:00:00',
  notifyDaysBefore: 7,
  notifyCustomerSms: true,
  isActive: false,
  lastDoneDate: '2026-02-05',
}

// In the second case, zero months must count as no months, so that the 45 days are used.
test.each([
  [{ intervalMonths: 3 }, 'Her 3 ay — sonraki: 05.03.2026'],
  [{ intervalMonths: 0, intervalDays: 45 }, 'Her 45 gün — sonraki: 05.03.2026'],
])('a plan of %j says "%s"', (interval, text) => expect(planText({ ...plan, ...interval })).toBe(text))

test('a plan tells its reminders', () =>
  expect(reminderText(plan)).toBe('Son bakım: 05.02.2026 • 7 gün önce hatırlat • Müşteriye SMS • Pasif'))

// The overdue text drops the sign: -3 reads as 3 days late.
test.each([
  [-3, true, false, 'red', '3 gün gecikti'],
  [0, false, true, 'amber', 'Bugün'],
  [12, false, false, 'gray', '12 gün kaldı'],
])('the badge of a maintenance that is due in %i days', (daysUntilDue, isOverdue, isDueSoon, tone, text) =>
  expect(dueBadge({ daysUntilDue, isOverdue, isDueSoon })).toEqual({ tone, text }),
)

/**
 * One price is 0 and the other is missing. As rows they become 0 and null, and toJobs turns them
 * back into 0 and undefined, so the two stay distinct.
 */
const stored = [{ jobDefinitionId: 'd', description: 'Yağlama', price: 0 }, { description: 'Ayar' }]
const rows = toJobRows(stored)
/**
 * A lone space counts as no description: toJobs drops this row, while refuseJobs objects to its
 * price.
 */
const blank: JobRow = { description: ' ', price: 90 }
// Undefined means that nothing is sent, whereas an empty array is a real change that removes the
// stored jobs.
test.each<[string, JobRow[], unknown]>([
  ['an untouched list isn’t sent', rows, undefined],
  ['a blank row changes nothing', [...rows, blank], undefined],
  ['a new price', [{ ...rows[0], description: 'Yağlama', price: 5 }], [{ ...stored[0], price: 5 }]],
  ['no rows any more', [], []],
])('jobs to send: %s', (_, edited, sent) => expect(changedJobs(edited, stored)).toEqual(sent))

test('a price needs its description', () => {
  // Without a price the blank row loses nothing, so it passes.
  expect(refuseJobs([...rows, { ...blank, price: null }])).toBeUndefined()
  expect(refuseJobs([...rows, blank])).toBe('Ücretli işin açıklamasını yazın')
})

/**
 * Labour is 1.5 × 333.33 = 499.995 and parts are 2 × 420.55 = 841.10. Together that is 1341.095,
 * which grandTotal holds rounded to 1341.1. The cost is 2 × 240 = 480.
 */
const receipt: ServiceReceipt = {
  id: 'r',
  receiptNo: 'SRV-1',
  receiptDate: '2026-03-05T00:00:00',
  status: 1,
  statusName: 'Taslak',
  isInvoiced: false,
  equipmentId: 'e',
  equipmentName: 'Asansör',
  customerName: 'Selim Ak',
  laborItems: [{ jobDefinitionId: 'd', description: 'Yağlama', quantity: 1.5, unitPrice: 333.33 }],
  parts: [{ productId: 'p', productName: 'Rulman', unitCost: 240, quantity: 2, unitPrice: 420.55 }],
  grandTotal: 1341.1,
  costTotal: 480,
}
const draft = draftOf(receipt)
const [labor] = draft.labor
const [part] = draft.parts
// Narrows both to defined values for the cases below.
if (!labor || !part) throw new Error('The receipt has both')

// The draft's totals stay unrounded. The extra labour line has neither definition nor description
// and must be dropped, and parts are sent without their name and cost.
test('a receipt is added up, and is sent back as it was received', () => {
  expect(receiptTotals(draft)).toEqual({ laborTotal: 499.995, partsTotal: 841.1, total: 1341.095, cost: 480 })
  expect(
    toReceiptInput({ ...draft, labor: [labor, { ...labor, jobDefinitionId: undefined, description: '' }] }),
  ).toEqual({
    equipmentId: 'e',
    receiptDate: '2026-03-05',
    laborItems: receipt.laborItems,
    parts: [{ productId: 'p', quantity: 2, unitPrice: 420.55 }],
  })
})

/**
 * Keeps the unit price of 333.33, so it is a priced line without a description; the cases that
 * need an entirely blank line set the price to 0.
 */
const unnamed = { ...labor, jobDefinitionId: undefined, description: ' ' }
// The changes are laid over a valid draft. A blank, unpriced line is ignored beside a part, but
// doesn't count as a line when there are no parts.
test.each<[Partial<ReceiptDraft>, string | undefined]>([
  [{}, undefined],
  [{ equipment: undefined }, 'Ekipman seçimi zorunludur'],
  [{ receiptDate: '' }, 'Fiş tarihi zorunludur'],
  [{ labor: [{ ...unnamed, unitPrice: 0 }], parts: [] }, 'En az bir işçilik veya parça satırı ekleyin'],
  [{ labor: [{ ...unnamed, unitPrice: 0 }] }, undefined],
  [{ labor: [unnamed] }, 'Ücretli işin açıklamasını yazın'],
  [{ labor: [{ ...labor, quantity: null }] }, "Miktar 0'dan büyük olmalıdır"],
  [{ parts: [{ ...part, quantity: 0 }] }, "Miktar 0'dan büyük olmalıdır"],
  [{ parts: [{ ...part, unitPrice: null }] }, undefined],
])('a draft with %j', (change, refusal) => expect(refuseDraft({ ...draft, ...change })).toBe(refusal))

test('an appointment’s jobs become lines', () => {
  const appointment = { id: 'a', equipmentId: 'e', equipmentName: 'Asansör', customerName: 'Selim Ak', status: 2 }
  const visit = {
    ...appointment,
    statusName: '',
    equipmentTypeName: '',
    scheduledDate: '',
    notes: 'Gıcırtı',
    jobs: stored,
  }
  // The job without a price must become 0, and quantity starts at 1 because a job has none.
  // toMatchObject compares only the fields named here.
  expect(newDraft(visit)).toMatchObject({
    equipment: { id: 'e', name: 'Asansör' },
    notes: 'Gıcırtı',
    labor: [
      { jobDefinitionId: 'd', description: 'Yağlama', quantity: 1, unitPrice: 0 },
      { jobDefinitionId: undefined, description: 'Ayar', quantity: 1, unitPrice: 0 },
    ],
  })
})

const [DRAFT, COMPLETED, CANCELLED] = [1, 2, 3]
// An uninvoiced draft can be edited by anyone, but the other actions need the owner. Once
// invoiced, a completed receipt allows nothing, even to the owner.
test.each([
  [DRAFT, false, true, 'canEdit canComplete canCancel'],
  [DRAFT, false, false, 'canEdit'],
  [COMPLETED, false, true, 'canCancel canInvoice'],
  [COMPLETED, false, false, ''],
  [COMPLETED, true, true, ''],
  [CANCELLED, false, true, ''],
])('a receipt in state %i, invoiced: %s, for the owner: %s', (status, isInvoiced, isOwner, allowed) => {
  // The names are joined in the key order of the returned object, so reordering its keys would
  // break the expected strings.
  const actions = Object.entries(receiptActions({ status, isInvoiced }, isOwner))
  expect(actions.flatMap(([name, may]) => (may ? name : [])).join(' ')).toBe(allowed)
})
