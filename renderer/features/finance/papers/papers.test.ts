import { expect, test } from 'vitest'
import { ChequeStatus, PaperDirection, PromissoryNoteStatus } from '@/services/enums/finance'
import { CHEQUES } from './cheques'
import { dueState } from './dueDays'
import { PROMISSORY_NOTES } from './promissoryNotes'

const { Received, Given } = PaperDirection

test.each([
  [CHEQUES, Received, ChequeStatus.Portfolio, 'collect deposit endorse return cancel'],
  [CHEQUES, Received, ChequeStatus.InBank, 'collect return'],
  [CHEQUES, Given, ChequeStatus.Portfolio, 'markPaid cancel'],
  [CHEQUES, Given, ChequeStatus.InBank, ''],
  [CHEQUES, Received, ChequeStatus.Collected, ''],
  [CHEQUES, Given, ChequeStatus.Paid, ''],
  [PROMISSORY_NOTES, Received, PromissoryNoteStatus.Portfolio, 'collect endorse protest cancel'],
  [PROMISSORY_NOTES, Given, PromissoryNoteStatus.Portfolio, 'markPaid cancel'],
  // Status 2 means "at the bank" for a cheque, but "collected" for a note.
  [PROMISSORY_NOTES, Received, PromissoryNoteStatus.Collected, ''],
])('$key, direction %i, status %i', (kind, direction, status, actions) =>
  expect(kind.actionsFor({ direction, status }).join(' ')).toBe(actions),
)

test.each([
  ['2026-02-26', '3 gün geçti', 'bg-red-soft/50'],
  ['2026-03-01', '0 gün kaldı', 'bg-amber-soft/50'],
  ['2026-03-08T00:00:00', '7 gün kaldı', 'bg-amber-soft/50'],
  ['2026-03-09', '8 gün kaldı', ''],
])('a paper due on %s, seen on 1 March: %s', (dueDate, text, rowClass) =>
  expect(dueState(dueDate, '2026-03-01')).toMatchObject({ text, rowClass }),
)
