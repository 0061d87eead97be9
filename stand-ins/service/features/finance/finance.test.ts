/*
 * Sends requests to a newly created service and checks that the accounting reports, the dashboard
 * and the list pages keep giving the same figures as money moves. startBusiness supplies each test
 * with a service, an owner's client and a compare function that reads all sides and asserts they
 * agree. The tests write through the client and compare again after the changes, so a wrong
 * booking shows up right behind the request that made it. Later requests use ids, amounts and
 * timestamps read earlier, so their order matters.
 */
import { expect, test } from 'vitest'
import { PaymentMethod } from '@/services/enums/payments'
import { sumMoney } from '@/utils/money'
import { dayIn } from '../../days'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'

interface Holder {
  id: string
  name: string
  balance: number
  isDefault: boolean
}

function startBusiness() {
  const service = createService()
  const api = clientOf(service, service.demo.people.owner)
  const read = async (path: string) => {
    const { data } = await api.get(path)
    // Some answers wrap their content in `value` and others send it bare. The fallback lets
    // callers read both in the same way.
    return data.value ?? data
  }
  const holders = async (path: string): Promise<Holder[]> => (await read(path)).items
  const today = dayIn(0)
  /** All figures that several screens show: as the accounting has them, and as each screen shows them. */
  const compare = async () => {
    const trial = await read(`/accounting/reports/trial-balance?startDate=${today}&endDate=${today}`)
    // Gives a balance with debit as the positive side: a line with closing debit 0 and closing
    // credit 600.01 becomes -600.01.
    const inBooks = (code: string) => {
      const line = trial.lines.find(({ accountCode }: { accountCode: string }) => accountCode === code)
      return sumMoney([line?.closingDebit, -(line?.closingCredit ?? 0)])
    }
    const dashboard = await read('/financial-dashboard')
    const staff: { balance: number }[] = await read('/staff-current-account/summary')
    const sheet = await read(`/accounting/reports/balance-sheet?asOfDate=${today}`)
    // The report must balance as a whole before single accounts are worth comparing with the
    // screens.
    expect(trial.totalClosingDebit).toBe(trial.totalClosingCredit)
    expect(sheet.isBalanced).toBe(true)
    // Codes 309 and 335 are negated because their balances stand on the credit side, while the
    // screens show what is owed as a positive number. Comparing one object instead of six values
    // makes a failure show every figure that differs at once.
    expect({
      registers: inBooks('100'),
      accounts: inBooks('102'),
      cards: -inBooks('309'),
      cheques: inBooks('101'),
      notes: inBooks('121'),
      staff: -inBooks('335'),
    }).toEqual({
      registers: sumMoney((await holders('/cash-registers')).map(({ balance }) => balance)),
      accounts: dashboard.totalBankBalance,
      cards: dashboard.totalCreditCardDebt,
      cheques: dashboard.totalReceivedChecksAmount,
      notes: dashboard.totalReceivedNotesAmount,
      staff: sumMoney(staff.map(({ balance }) => balance)),
    })
    // Callers take totals from the same answer that was just compared, without another request.
    return dashboard
  }
  return { service, api, read, holders, today, compare }
}

test('the books agree with every page after each kind of payment', async () => {
  const { api, read, holders, today, compare } = startBusiness()
  // A first comparison before any write keeps a mismatch in the starting data from being blamed on
  // the first payment.
  await compare()
  const [account] = await holders('/bank-accounts')
  const [till, shopTill] = await holders('/cash-registers')
  const [card] = (await read('/credit-cards')).items
  const [customer] = (await read('/customers')).items
  const staffId = (await read('/staff-current-account/summary'))[0].staffId
  // Both the cheque and the note use these details, so the customer is credited with 1250.35 twice
  // in the loop.
  const paper = { amount: 1250.35, issueDate: today, dueDate: today, customerId: customer.id }
  // The amounts are chosen to expose rounding: 600.01 in 6 installments doesn't divide evenly, as
  // six times 100.00 leaves 0.01 over.
  const writes: [string, string, object][] = [
    [
      'post',
      '/transfers/cash-to-cash',
      { sourceCashRegisterId: till?.id, destinationCashRegisterId: shopTill?.id, amount: 10.1, transferDate: today },
    ],
    ['post', `/credit-cards/${card.id}/expense`, { amount: 600.01, transactionDate: today, installmentCount: 6 }],
    ['post', `/credit-cards/${card.id}/payment`, { amount: 100.05, paymentDate: today, bankAccountId: account?.id }],
    ['post', '/checks/receive', { ...paper, checkNo: '1' }],
    ['post', '/promissory-notes/receive', { ...paper, noteNo: '2' }],
    [
      'post',
      '/staff-current-account',
      { staffId, type: 3, amount: 75.5, transactionDate: today, paymentMethod: PaymentMethod.Cash },
    ],
  ]
  for (const [method, url, data] of writes) {
    const { status } = await api.request({ method, url, data })
    // A soft assertion records a refused request with its address and lets the loop go on to the
    // comparison.
    expect.soft([url, status < 300]).toEqual([url, true])
    await compare()
  }
  const [cheque] = (await read('/checks')).items
  // No register or account is named, so the money goes to the default register: the cheque's worth
  // leaves code 101 and appears under 100.
  await api.put(`/checks/${cheque.id}/collect`, { collectionDate: today })
  await compare()
  const [note] = (await read('/promissory-notes')).items
  await api.put(`/promissory-notes/${note.id}/protest`)
  await compare()
  // Receiving both papers lowers the balance by 2500.70. Collecting the cheque doesn't touch the
  // customer, and protesting the note gives 1250.35 back, so one paper's amount remains deducted.
  // This holds only if the note taken from the head of the list is the one received above.
  expect((await read(`/customers/${customer.id}/account`)).balance).toBe(sumMoney([customer.balance, -paper.amount]))
})

test('changes that would leave the accounts wrong are refused', async () => {
  const { api, read, holders, today } = startBusiness()
  const [till, shopTill] = await holders('/cash-registers')
  const [account, , euro] = await holders('/bank-accounts')
  const [bank] = (await read('/banks')).items
  const [cheque] = (await read('/checks?status=3')).items
  // The source is the same register in each move, so the first call below transfers to itself and
  // the second asks for more than the register holds.
  const move = (to: string | undefined, amount: number) =>
    api.post('/transfers/cash-to-cash', {
      sourceCashRegisterId: shopTill?.id,
      destinationCashRegisterId: to,
      amount,
      transferDate: today,
    })
  // The requests can run together because each must be refused and so change nothing the others
  // rely on. After the two transfers come removing the default register, removing one with
  // movements, deactivating the default account, removing a bank that has accounts, reusing a
  // code, and collecting a cheque whose state no longer allows it.
  const refusals = await Promise.all([
    move(shopTill?.id, 5),
    move(till?.id, 9_999_999),
    api.delete(`/cash-registers/${till?.id}`),
    api.delete(`/cash-registers/${shopTill?.id}`),
    api.put(`/bank-accounts/${account?.id}`, { isActive: false }),
    api.delete(`/banks/${bank.id}`),
    api.post('/cash-registers', { name: 'Yeni', code: 'K001' }),
    api.put(`/checks/${cheque.id}/collect`, { collectionDate: today }),
  ])
  expect(refusals.map(({ status }) => status)).toEqual(refusals.map(() => 409))
  const inEuro = { sourceBankAccountId: euro?.id, destinationCashRegisterId: till?.id, amount: 5, transferDate: today }
  // The expected status is 400, not 409: the chosen account can't be used for a lira transfer,
  // whatever state the records are in.
  expect((await api.post('/transfers/bank-to-cash', inEuro)).status).toBe(400)
})

test('an expense receipt is approved as it was seen, and paid out once', async () => {
  const { service, api, read, compare } = startBusiness()
  const staffId = (await read('/staff-current-account/summary'))[0].staffId
  const receipt = {
    expenseType: 'Yakıt',
    title: 'Mazot',
    amount: 850,
    expenseDate: dayIn(0),
    paymentMethod: 9,
    paidByStaffId: staffId,
  }
  const { data: created } = await api.post('/expense-receipts', receipt)
  // Raising the amount from 850 to 900 makes the first approval below outdated, both in its amount
  // and in its timestamp.
  await api.put(`/expense-receipts/${created.id}`, { ...receipt, amount: 900 })
  const approve = (expectedAmount: number, expectedUpdatedAt: string) =>
    api.post(`/expense-receipts/${created.id}/approve`, { expectedAmount, expectedUpdatedAt })
  expect(outcome(await approve(850, created.createdAt))).toEqual([409, 'RECEIPT_CHANGED'])
  // Reading the receipt again gives the timestamp of the changed record, with which the approval
  // of 900 passes.
  const [current] = (await read('/expense-receipts')).items
  expect((await approve(900, current.updatedAt)).status).toBe(204)
  await compare()

  const payOut = () =>
    api.post('/staff-current-account', {
      staffId,
      type: 7,
      amount: 900,
      expenseReceiptId: created.id,
      paymentMethod: 1,
    })
  // The array's elements are awaited from left to right, so the second payment starts after the
  // first has succeeded and must be refused as a repeat.
  expect([(await payOut()).status, (await payOut()).status]).toEqual([204, 409])
  expect((await api.delete(`/expense-receipts/${created.id}`)).status).toBe(409)
  await compare()
  const { items: approved } = await read('/expense-receipts?status=1')
  const paidByBank = approved.find(({ bankAccountId }: { bankAccountId: string | null }) => bankAccountId)
  const { totalBankBalance: before } = await compare()
  expect((await api.delete(`/expense-receipts/${paidByBank.id}`)).status).toBe(204)
  // Removing a receipt that was paid from a bank account must put its amount back into the bank
  // total.
  expect((await compare()).totalBankBalance).toBe(sumMoney([before, paidByBank.amount]))

  // The employee gets the module first, so that the check below tests which receipts the list
  // contains.
  service.demo.people.staff.moduleKeys.push('expenses')
  const employee = clientOf(service, service.demo.people.staff)
  const { items } = (await employee.get('/expense-receipts')).data.value
  expect(items.some(({ id }: { id: string }) => id === created.id)).toBe(false)
})
