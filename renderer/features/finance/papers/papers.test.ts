import { expect, test } from 'vitest'
import { ChequeStatus, PaperDirection, PromissoryNoteStatus } from '@/services/enums/finance'
import { signInToDemo } from '@/testScreen'
import { bankAccounts, cashRegisters } from '../../../../stand-ins/service/features/finance/moneyHolders'
import { papers } from '../../../../stand-ins/service/features/finance/papers'
import { balanceOf } from '../../../../stand-ins/service/ledger'
import { CHEQUES } from './cheques'
import { dueState } from './dueDays'
import { PROMISSORY_NOTES } from './promissoryNotes'

const { Received, Given } = PaperDirection

// Expected actions are joined with spaces, so their order counts too, and '' stands for no action
// at all.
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

// Covers both sides of each limit: the due day itself isn't late, day 7 still counts as soon and
// day 8 doesn't. The third date has a time part, which mustn't change the count.
test.each([
  ['2026-02-26', '3 gün geçti', 'bg-red-soft/50'],
  ['2026-03-01', '0 gün kaldı', 'bg-amber-soft/50'],
  ['2026-03-08T00:00:00', '7 gün kaldı', 'bg-amber-soft/50'],
  ['2026-03-09', '8 gün kaldı', ''],
])('a paper due on %s, seen on 1 March: %s', (dueDate, text, rowClass) =>
  expect(dueState(dueDate, '2026-03-01')).toMatchObject({ text, rowClass }),
)

test.each([
  [CHEQUES, 'bankAccountId', bankAccounts],
  [PROMISSORY_NOTES, 'cashRegisterId', cashRegisters],
])('$key lower the debts of both sides, and the chosen holder pays', async (kind, holderField, holders) => {
  const { restaurant } = (await signInToDemo()).demo
  const [customerId, supplierId] = ['nermin-ozturk', 'marmara-toptan']
  // Not the default holder, so the test would fail if the payment went to the default one instead
  // of the chosen one.
  const holderId = holders(restaurant).getBy({ isDefault: false }).id
  const balances = () => [customerId, supplierId, holderId].map(id => balanceOf(restaurant, id))
  const [customer = 0, supplier = 0, holder = 0] = balances()
  const day = '2026-03-01'
  // The party's id doubles as the key, which gives the two papers different keys. The new paper is
  // then found as the last in the store.
  const enter = async (direction: PaperDirection, partyId: string) => {
    const names = { bankName: '', branchName: '', drawerName: '', beneficiaryName: '' }
    const paper = { ...names, number: '7', amount: 100, issueDate: day, dueDate: day, partyId, notes: '' }
    await kind.create(direction, paper, undefined, partyId)
    return papers(restaurant).all.at(-1)?.id ?? ''
  }
  const dates = { collectionDate: day, paymentDate: day, endorsementDate: day }
  const money = { cashRegisterId: '', bankAccountId: '', [holderField]: holderId }
  const step = { ...dates, ...money, endorsedTo: 'Marmara', supplierId, notes: '' }
  await kind.act('endorse', await enter(Received, customerId), step, 'endorse')
  await kind.act('markPaid', await enter(Given, supplierId), step, 'pay')
  expect(papers(restaurant).all.slice(-2)).toMatchObject([{ customerId }, { supplierId }])
  // The customer's balance falls by 100 for the received paper. The supplier's falls by 100 for
  // the endorsed paper and 100 for the given one. The holder pays only the given one.
  expect(balances()).toEqual([customer - 100, supplier - 200, holder - 100])
})
