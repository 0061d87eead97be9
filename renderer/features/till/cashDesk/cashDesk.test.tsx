/*
 * Tests the cash desk as a cashier uses it: the page runs against a demo service, buttons are
 * pressed, and the screen is compared with the checks that the service keeps. Many cases are about
 * timing, so service.next holds back, replaces or drops an answer while something else happens. A
 * client of clientOf plays the other device, and refetchQueries brings its change to the screen at
 * a known moment. Many amounts follow from Salon 1, which owes 240 lira: soup for 190 and two teas
 * at 25 each.
 */
import type { PrinterConfig } from '@bridge/printing'
import { act, screen, waitFor, within } from '@testing-library/react'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { PrintDocument } from '@/print/documents'
import * as printJobs from '@/print/jobs'
import { activeCashRegistersQuery } from '@/services/api/moneyHolders'
import { openChecksQuery } from '@/services/api/pos'
import { PaymentMethod } from '@/services/enums/payments'
import { createQueryClient } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { openScreen, showScreen, signInToDemo, tappableDishes, watchArrivingKeys } from '@/testScreen'
import { waitForWrites, windowPlace } from '@/ui/unsavedChanges'
import { SECOND_PRESS_MS } from '@/ui/useCarefulSend'
import { sumMoney } from '@/utils/money'
import { wait } from '@/utils/wait'
import { waiterOrders } from '../../../../stand-ins/service/demo/orders'
import { cashRegisters } from '../../../../stand-ins/service/features/finance/moneyHolders'
import { transactionDetails } from '../../../../stand-ins/service/features/finance/transactions'
import { checks, dueOf, isOpen, paidOf, totalOf } from '../../../../stand-ins/service/features/restaurant/checks'
import { restoOrderSettings } from '../../../../stand-ins/service/features/restaurant/restoOrderSettings'
import { restoTables, tableCustomers } from '../../../../stand-ins/service/features/restaurant/restoTables'
import { balanceOf } from '../../../../stand-ins/service/ledger'
import { createService } from '../../../../stand-ins/service/service'
import { clientOf } from '../../../../stand-ins/service/testClient'

/**
 * Opens a table's bill and returns what a test needs to work with it. A test that needs other data
 * prepares a service and passes it in, as the page reads the data when it opens. The name is
 * matched at its start only, because the tile's text goes on with status and amount. A second
 * table with the same start, such as Salon 10 beside Salon 1, would make the search fail.
 */
async function openTable(name: string, service = createService({ log: () => {} })) {
  const { user, queryClient } = await openScreen('/cashier', { service })
  await user.click(await screen.findByRole('button', { name: new RegExp(`^${name}`) }))
  await tappableDishes(queryClient)
  const { restaurant } = service.demo
  return {
    service,
    restaurant,
    user,
    payment: within(await screen.findByRole('region', { name: 'Ödeme' })),
    // Reads the service anew at each call. It tells what has really been booked, also while the
    // screen still shows older data.
    openChecks: () => checks(restaurant).all.filter(check => isOpen(check) && check.tableNo === name),
  }
}

// Two more teas make 240 + 50 = 290 on the one check. A waiter's order adds 45 on a second check,
// which makes 285 and changes the label to that of a table total.
test.each([
  ['a changed check', 'Toplam', '₺290,00', 1],
  ['another order', 'Masa Toplamı', '₺285,00', 2],
])('%s from another device is shown before it is collected', async (change, label, total, checkCount) => {
  const { service, restaurant, user, payment, openChecks } = await openTable('Salon 1')
  const [check] = openChecks()
  // The payments of the bill are loaded by now: they mustn't hide the change.
  await user.click(payment.getByRole('button', { name: 'Hesabı Böl' }))
  // This text appears once the part payments have arrived. Going on earlier would leave it open
  // whether they were cached when the bill changed.
  await screen.findByText('Henüz kısmi ödeme yapılmadı')
  await user.keyboard('{Escape}')

  const tea = check?.lines.find(({ productName }) => productName === 'ÇAY')
  const other = clientOf(service, service.demo.people.owner)
  // The screen isn't refreshed here on purpose: the press on the payment button has to discover
  // the change by itself.
  if (change === 'another order') waiterOrders(service, restaurant, 'Salon 1')
  else await other.put(`/pos/orders/${check?.id}/lines/${tea?.id}/quantity`, { quantity: 4 })
  await user.click(payment.getByRole('button', { name: 'Ödemeyi Tamamla' }))
  await screen.findByText(/^Hesap başka bir cihazda değişti/)
  // The checks are still open after the first press, so it has only brought the new amount to the
  // screen and collected nothing.
  expect(openChecks()).toHaveLength(checkCount)
  await waitFor(() => expect(payment.getByText(label).nextSibling?.textContent).toBe(total))
  // A press right after the message counts as the second half of a double click and is ignored, so
  // the test waits until a new press is taken seriously.
  await wait(SECOND_PRESS_MS)
  await user.click(payment.getByRole('button', { name: 'Ödemeyi Tamamla' }))
  await screen.findByText(/tamamlandı!$/)
  expect(openChecks()).toEqual([])
})

// Runs the same story through three ways of paying. The second column lists what to press before
// the payment button appears, and the third is the label of that button. Two of the labels are
// patterns, because the amount that follows changes when the bill grows.
test.each<[string, string[], string | RegExp]>([
  ['a bill', [], 'Ödemeyi Tamamla'],
  ['half a bill', ['Kalem Böl', 'Hesabı Böl', 'Yüzde', '%50'], /^Bu Kısmı Öde/],
  ['a guest’s part', ['Müşteri Bazlı'], /^Ödemeyi Al/],
])(
  '%s that grows while the cashier takes the money is paid with the next press, not with a double click',
  async (_, way, label) => {
    // Only Date is faked. Timers go on in real time, so the waiting searches of the testing
    // library still work, while the time between two presses is set by hand.
    vi.useFakeTimers({ toFake: ['Date'] })
    onTestFinished(() => void vi.useRealTimers())
    const service = await signInToDemo()
    const { restaurant, people } = service.demo
    // Needed for the third case, which opens the payment by guest; the other two run with the same
    // setting.
    restoOrderSettings(restaurant).single.mode = 'customer'
    const check = checks(restaurant).all.find(check => isOpen(check) && check.tableNo === 'Salon 6')
    if (!check) throw new Error('Nobody sits there')
    const queryClient = createQueryClient()
    const user = showScreen('/cashier', queryClient)
    await user.click(await screen.findByRole('button', { name: /^Salon 6/ }))
    // One step after the other, since each press brings up the next choice.
    for (const step of way) await user.click(await screen.findByText(step))
    if (way.includes('Müşteri Bazlı'))
      await user.selectOptions(await screen.findByLabelText('Müşteri Seç'), 'Nermin Öztürk')
    // The cashier asks for the money.
    vi.setSystemTime(Math.max(Date.now(), windowPlace.savedAt()) + 20_000)
    await clientOf(service, people.owner).put(`/pos/orders/${check.id}/lines/${check.lines[0]?.id}/quantity`, {
      quantity: 2,
    })
    // The screen has the grown bill before the first press. The change must then be noticed
    // although the till itself is up to date, because the cashier named the old amount to the
    // guest.
    await act(() => queryClient.refetchQueries(openChecksQuery()))
    const pay = await screen.findByRole('button', { name: label })
    await user.click(pay)
    await screen.findAllByText(/ (bu arada|başka bir cihazda) değişti/)
    // No time has passed on the faked clock, so this is a double click. The button must still
    // offer the payment afterwards instead of carrying it out.
    await user.click(pay)
    expect(pay.textContent).toMatch(label)
    // Moves the clock just as far as a separate press needs; the next one pays.
    vi.setSystemTime(Date.now() + SECOND_PRESS_MS)
    await user.click(pay)
    await waitFor(() => expect(paidOf(check)).toBeGreaterThan(0))
  },
)

// Null in place of an empty list must read as no part payments yet. The answer is prepared before
// the table is opened, as the bill may ask for its payments at once.
test('a bill opens whose part payments come as null', async () => {
  const service = createService({ log: () => {} })
  const [check] = checks(service.demo.restaurant).all.filter(check => isOpen(check) && check.tableNo === 'Salon 1')
  const sums = { totalAmount: 240, paidAmount: 0, remainingAmount: 240 }
  service.next.answer(200, { ...sums, payments: null }, `/pos/orders/${check?.id}/partial-payments`)
  const { user, payment } = await openTable('Salon 1', service)
  await user.click(payment.getByRole('button', { name: 'Hesabı Böl' }))
  await screen.findByText('Henüz kısmi ödeme yapılmadı')
})

// The till hasn't been told of the new order when the button is pressed. The receipt must still
// come to 240 + 45 = 285, so printing can't rely on the amount on the screen.
test('the printed bill has what a waiter has just added', async () => {
  // The print job is replaced by one that succeeds at once, and its first argument is the receipt
  // to check.
  const printing = vi.spyOn(printJobs, 'autoPrintCashierReceipt').mockResolvedValue('printed')
  onTestFinished(() => printing.mockRestore())
  const { service, restaurant, user, payment } = await openTable('Salon 1')
  waiterOrders(service, restaurant, 'Salon 1')
  await user.click(payment.getByRole('button', { name: 'Yazdır' }))
  await waitFor(() => expect(printing.mock.lastCall?.[0].totalAmount).toBe(285))
})

// Half of 240 is 120, but the waiter's 45 makes it half of 285. The first press may not book
// either amount: it only changes the label to 142.50, and the next press books exactly what the
// label says.
test('half of a bill is paid as the button says, also if a waiter has just added to it', async () => {
  const { service, restaurant, user, payment, openChecks } = await openTable('Salon 1')
  await user.click(payment.getByRole('button', { name: 'Hesabı Böl' }))
  await user.click(await screen.findByRole('tab', { name: 'Yüzde' }))
  await user.click(screen.getByRole('button', { name: '%50' }))
  waiterOrders(service, restaurant, 'Salon 1')
  await user.click(screen.getByRole('button', { name: 'Bu Kısmı Öde (₺120,00)' }))
  const payHalf = await screen.findByRole('button', { name: 'Bu Kısmı Öde (₺142,50)' })
  await wait(SECOND_PRESS_MS)
  await user.click(payHalf)
  await screen.findByText('Ödeme alındı (₺142,50)!')
  // Summed over the checks, because the waiter's order is a second check and the half may be
  // spread over both.
  expect(sumMoney(openChecks().map(paidOf))).toBe(142.5)
})

// All dishes are chosen for 240 when another till takes 100. The press must not book the remaining
// 140 unasked: it corrects the label, and the 100 of the other till stays the only payment.
test('chosen dishes aren’t paid for less than the button says, if another till has just taken a part', async () => {
  const { service, restaurant, user, payment, openChecks } = await openTable('Salon 1')
  await user.click(payment.getByRole('button', { name: 'Hesabı Böl' }))
  await user.click(await screen.findByRole('button', { name: 'Tümünü Seç' }))
  const tableId = restoTables(restaurant).all.find(({ name }) => name === 'Salon 1')?.id
  const part = { splitMode: 'amount', amount: 100, paymentMethod: PaymentMethod.Cash }
  await clientOf(service, service.demo.people.owner).post(`/pos/tables/${tableId}/split-pay`, part)
  await user.click(screen.getByRole('button', { name: 'Bu Kısmı Öde (₺240,00)' }))
  await screen.findByRole('button', { name: 'Bu Kısmı Öde (₺140,00)' })
  expect(openChecks().map(paidOf)).toEqual([100])
})

// The first payment is booked, but the reloaded list of bills is held back. The second one must
// neither wait for that list nor take the missing 190 for a change from another device.
test('the next dishes are paid at once, although the bill on the screen still lacks the first payment', async () => {
  const { service, user, payment, openChecks } = await openTable('Salon 1')
  await user.click(payment.getByRole('button', { name: 'Hesabı Böl' }))
  await user.click(await screen.findByRole('checkbox', { name: /^Mercimek/ }))
  const answerPayment = service.next.hold('/pos/tables/')
  await user.click(screen.getByRole('button', { name: 'Bu Kısmı Öde (₺190,00)' }))
  // Waits for the booking in the service, not for the screen, since the answer is still held back.
  await waitFor(() => expect(openChecks().map(paidOf)).toEqual([190]))
  // Holds two requests for the list, so that the screen keeps the old bill while the tea is chosen
  // and paid. They are released after the second press.
  const lists = [1, 2].map(() => service.next.hold('/pos/orders'))
  answerPayment()
  await screen.findByText('Ödeme alındı (₺190,00)!')
  await user.click(screen.getByRole('checkbox', { name: /^ÇAY/ }))
  await user.click(screen.getByRole('button', { name: 'Bu Kısmı Öde (₺50,00)' }))
  for (const answer of lists) answer()
  await screen.findByText('Ödeme alındı (₺50,00)!')
})

// The coffee is alone on one of two checks, so paying it closes that check. The list is refreshed
// before the answer to the payment comes, and the check is gone from the screen by then. The
// receipt after the last payment must still have all three dishes.
test('the last receipt has every check, also one that left the screen before the answer to its payment came', async () => {
  // Takes the place of the desktop bridge. Its second argument is the printed document, from which
  // the names of the dishes are read.
  const printerPrint = vi.fn(async (_: object, _document: PrintDocument) => ({ success: true }))
  vi.stubGlobal('desktopBridge', { printerPrint })
  const service = await signInToDemo()
  const queryClient = createQueryClient()
  const user = showScreen('/cashier', queryClient)
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }))
  await press(/^Salon 5/)
  await press('Hesabı Böl')
  await user.click(await screen.findByRole('checkbox', { name: /^TÜRK KAHVESİ/ }))
  const answerPayment = service.next.hold('/pos/tables/')
  await press(/^Bu Kısmı Öde/)
  const openChecks = () => checks(service.demo.restaurant).all.filter(one => isOpen(one) && one.tableNo === 'Salon 5')
  await waitFor(() => expect(openChecks()).toHaveLength(1))
  // This order is the point of the test: the closed check leaves the screen here, and only then is
  // the answer to its payment let through.
  await act(() => queryClient.refetchQueries(openChecksQuery()))
  answerPayment()
  await screen.findByText(/^Ödeme alındı/)
  await user.keyboard('{Escape}')
  await press('Ödemeyi Tamamla')
  const printedDishes = () => printerPrint.mock.lastCall?.[1].items.map(({ name }) => name)
  // The receipt of an earlier test may come out first.
  await waitFor(() => expect(printedDishes()).toEqual(['Kuzu Pirzola', 'LİMONATA', 'TÜRK KAHVESİ']))
})

// Escape must not throw away a choice of dishes. The button pressed next is part of the dialog, so
// finding it proves that the dialog survived. Once the choice is cleared, the same key closes it.
test('a bill that is half split stays open over a stray key', async () => {
  const { user, payment } = await openTable('Salon 1')
  await user.click(payment.getByRole('button', { name: 'Hesabı Böl' }))
  await user.click(await screen.findByRole('button', { name: 'Tümünü Seç' }))
  await user.keyboard('{Escape}')
  await user.click(screen.getByRole('button', { name: 'Temizle' }))
  await user.keyboard('{Escape}')
  expect(screen.queryByRole('dialog')).toBeNull()
})

// The screen counts at once from 2 to 5 teas, and the amount follows: 240 + 3 × 25 = 315. The
// payment is pressed while the answers are still held back and must include the change.
test('three presses on + count at once, go out as one change and are paid with the bill', async () => {
  const { service, user, payment, openChecks } = await openTable('Salon 1')
  const [check] = openChecks()
  if (!check) throw new Error('Nobody sits there')
  const { version } = check // Grows with the change, the payment and the end of the check.
  const tea = within(await screen.findByRole('article'))
    .getByText(/ÇAY/)
    .closest('li')
  // Searched within the tea's own line, as every line that can be increased has a button with this
  // name.
  const more = within(tea ?? document.body).getByRole('button', { name: 'Adedi artır' })
  // The answer is late: meanwhile the guests want to pay.
  const release = service.next.hold('/pos/orders')
  for (let press = 0; press < 3; press++) await user.click(more)
  // The quantity stands right before the plus button, which is how this and later tests read it.
  expect(more.previousSibling?.textContent).toBe('5')
  payment.getByText('₺315,00')
  await user.click(payment.getByRole('button', { name: 'Ödemeyi Tamamla' }))
  release()
  await screen.findByText(/tamamlandı!$/)
  // The version grows by 3 in total. Had each press gone out as a request of its own, it would
  // have grown by 5.
  expect([paidOf(check), check.version]).toEqual([315, version + 3])
})

// The change is still on its way when waitForWrites is called. It may settle only after the
// answer, which comes a second later; otherwise signing out could lose the change.
test('signing out waits for the change of a dish that was just pressed', async () => {
  const { service, user, openChecks } = await openTable('Salon 1')
  const [check] = openChecks()
  const before = check && totalOf(check)
  const release = service.next.hold('/pos/orders')
  const [more] = await screen.findAllByRole('button', { name: 'Adedi artır' })
  if (more) await user.click(more)
  const settled = waitForWrites(windowPlace)
  setTimeout(release, 1000)
  await settled
  // Infinity makes the comparison fail if there was no check to begin with, instead of passing
  // without having tested anything.
  expect(check && totalOf(check)).toBeGreaterThan(before ?? Infinity)
})

// The press shows at once, before the service has agreed. After the refusal the number must go
// back by itself, or the cashier would charge for a piece that isn't on the bill.
test('a refused quantity is replaced by the stored one', async () => {
  const { service, user, openChecks } = await openTable('Salon 1')
  const [check] = openChecks()
  // Refuses the next change of a line. The conflict is made up, so the stored quantity stays as it
  // was.
  service.next.answer(409, { errorCode: 'VERSION_CONFLICT' }, `/pos/orders/${check?.id}/lines`)
  const [more] = await screen.findAllByRole('button', { name: 'Adedi artır' })
  const shown = () => more?.previousSibling?.textContent
  const before = shown()
  if (more) await user.click(more)
  expect(shown()).not.toBe(before)
  await screen.findByText('Adisyon başka bir cihazda değişti. Liste yenilendi, tekrar deneyin.')
  await waitFor(() => expect(shown()).toBe(before))
})

// The colleague's number arrives while the press on plus hasn't been sent yet. The press was meant
// for the older quantity, so it is dropped with a message and the colleague's number stays,
// whichever of the two it is.
test.each([5, 3])('a press on + doesn’t replace the %i of a colleague that arrive just after it', async quantity => {
  const service = await signInToDemo()
  const queryClient = createQueryClient()
  const user = showScreen('/cashier', queryClient)
  await user.click(await screen.findByRole('button', { name: /^Salon 1/ }))
  const check = checks(service.demo.restaurant).all.find(check => isOpen(check) && check.tableNo === 'Salon 1')
  const [more] = await screen.findAllByRole('button', { name: 'Adedi artır' })
  if (more) await user.click(more)
  const colleague = clientOf(service, service.demo.people.owner)
  await colleague.put(`/pos/orders/${check?.id}/lines/${check?.lines[0]?.id}/quantity`, { quantity })
  // Brings the colleague's quantity to the till right after the press, without waiting for the
  // next poll.
  await act(() => queryClient.refetchQueries(openChecksQuery()))
  await screen.findByText('Adisyon başka bir cihazda değişti. Liste yenilendi, tekrar deneyin.')
  expect(check?.lines[0]?.quantity).toBe(quantity)
})

// The table has two checks, and the service refuses the second one once. The first stays paid, the
// message names the other by its number, and the chosen card must survive the failure for the next
// press.
test('when one check of a table can’t be paid, the cashier learns which one, and pays it with the next press', async () => {
  const { service, user, payment, openChecks } = await openTable('Salon 5')
  const [, second] = openChecks()
  service.next.answer(409, { errorCode: 'DOCUMENT_NOT_PAYABLE' }, `/pos/orders/${second?.id}/pay`)
  await user.click(payment.getByRole('radio', { name: 'Kredi Kartı' }))
  await user.click(payment.getByRole('button', { name: 'Ödemeyi Tamamla' }))
  await screen.findByText(
    `Fiş ${second?.documentNo}: Bu belge kasadan ödenemez; az önce başka bir kasada ödenmiş olabilir.`,
  )
  expect(openChecks()).toEqual([second])
  // The label of a table total is there for several checks only, so it goes away when one is left.
  await waitFor(() => expect(payment.queryByText('Masa Toplamı')).toBeNull())
  expect(payment.getByRole('radio', { name: 'Kredi Kartı' })).toHaveProperty('checked', true)
  await user.click(payment.getByRole('button', { name: 'Ödemeyi Tamamla' }))
  await waitFor(() => expect(openChecks()).toEqual([]))
})

// The register leaves the list of active ones after it was chosen. The choice must not jump to
// another register unnoticed, since the cash is already lying in this one.
test('a payment goes into the register that the cashier chose, although a colleague has just closed it', async () => {
  const service = await signInToDemo()
  const { restaurant } = service.demo
  const queryClient = createQueryClient()
  const user = showScreen('/cashier', queryClient)
  await user.click(await screen.findByRole('button', { name: /^Salon 1/ }))
  const register = await screen.findByLabelText('Kasa Seçimi')
  await user.selectOptions(register, await within(register).findByText(/^Dükkân Kasası/))
  const shopTill = cashRegisters(restaurant).all.find(({ name }) => name === 'Dükkân Kasası')
  const before = balanceOf(restaurant, shopTill?.id ?? '')
  // Changes the service's own record in place, as a colleague's action would, and the refetch then
  // lets the till see it.
  Object.assign(shopTill ?? {}, { isActive: false })
  await act(() => queryClient.refetchQueries(activeCashRegistersQuery()))
  expect(register).toHaveProperty('selectedOptions.0.textContent', 'Dükkân Kasası (K002)')
  await user.click(screen.getByRole('button', { name: 'Ödemeyi Tamamla' }))
  await screen.findByText(/tamamlandı!$/)
  expect(balanceOf(restaurant, shopTill?.id ?? '')).toBeGreaterThan(before)
})

// Moves the default mark to one register and takes it off the others, so a till that simply used
// the first entry would book into the wrong one.
test('a payment goes into the default register, although another one is listed first', async () => {
  const service = createService({ log: () => {} })
  for (const register of cashRegisters(service.demo.restaurant).all) register.isDefault = register.code === 'K002'
  const { user, payment, openChecks } = await openTable('Salon 1', service)
  const [check] = openChecks()
  await user.click(payment.getByRole('button', { name: 'Ödemeyi Tamamla' }))
  await waitFor(() => expect(check?.payments[0]?.part?.cashRegisterName).toBe('Dükkân Kasası'))
})

// The payment has arrived but its answer is held back. A press on the card must have no effect
// then, or the screen would show another method than the one being booked.
test('a payment can’t be given another method while it is being booked', async () => {
  const { service, user, payment, openChecks } = await openTable('Salon 1')
  const release = service.next.hold(`/pos/orders/${openChecks()[0]?.id}/pay`)
  await user.click(payment.getByRole('button', { name: 'Ödemeyi Tamamla' }))
  const card = payment.getByRole<HTMLInputElement>('radio', { name: 'Kredi Kartı' })
  await user.click(card)
  expect(card.checked).toBe(false)
  release()
  await waitFor(() => expect(openChecks()).toEqual([]))
})

// A table with two checks is paid by two requests, one after the other. The branch is switched
// between them, and the second must still go to the branch where the payment began.
test.each(['the table', 'a guest'])(
  'all checks are paid in the branch in which the payment of %s began',
  async payer => {
    const service = createService({ log: () => {} })
    const { restaurant } = service.demo
    if (payer === 'a guest') {
      restoOrderSettings(restaurant).single.mode = 'customer'
      // Gives every dish of both checks to one new guest, so that the guest's payment covers the
      // same two checks as that of the whole table.
      const own = checks(restaurant).all.filter(check => isOpen(check) && check.tableNo === 'Salon 5')
      const { id } = tableCustomers(restaurant).add({ restoTableId: own[0]?.restoTableId ?? '', name: 'Deniz' })
      for (const line of own.flatMap(({ lines }) => lines)) line.restoTableCustomerId = id
    }
    const { user, payment, openChecks } = await openTable('Salon 5', service)
    if (payer === 'a guest') {
      await user.click(await payment.findByRole('tab', { name: 'Müşteri Bazlı' }))
      await user.selectOptions(await payment.findByLabelText('Müşteri Seç'), 'Deniz (misafir)')
    }
    // Taken before the switch: these values don't follow the store, so activeBranchId stays the
    // branch in which the payment began.
    const { branches, activeBranchId, setActiveBranch } = useAuthStore.getState()
    const release = service.next.hold(`/pos/orders/${openChecks()[0]?.id}/pay`)
    await user.click(payment.getByRole('button', { name: /^Ödemeyi (Tamamla|Al)/ }))
    // One open check left means that the first payment is booked and its answer is held back,
    // which is the moment to switch.
    await waitFor(() => expect(openChecks()).toHaveLength(1))
    await setActiveBranch(branches.find(({ id }) => id !== activeBranchId)?.id ?? '')
    release()
    await waitFor(() => expect(openChecks()).toEqual([]))
    // The last two transactions are those of this payment, one for each check.
    const booked = transactionDetails(restaurant).all.slice(-2)
    expect(booked.map(({ branchId }) => branchId)).toEqual([activeBranchId, activeBranchId])
  },
)

// The same order is sent from two screens by a user with these two module keys alone. The drink
// within the set menu must still find its printer, and its slip names the menu that it belongs to.
test.each([
  ['the cash desk', '/cashier'],
  ['the sale screen', '/resto-pos'],
])('the bar reads the drink of a set menu from %s, also without the right to the groups', async (_, path) => {
  const printerPrint = vi.fn(async (_: PrinterConfig, _document: PrintDocument) => ({ success: true }))
  vi.stubGlobal('desktopBridge', { printerPrint })
  const service = createService({ log: () => {} })
  service.demo.people.staff.moduleKeys = ['cashier', 'resto_pos']
  const { user, queryClient } = await openScreen(path, { service, person: 'staff' })
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }))
  // At the cash desk the dishes are in a dialog of a table that has to be opened first; the sale
  // screen shows them right away.
  if (path === '/cashier') for (const name of [/^Salon 7/, 'Ürün Ekle']) await press(name)
  await tappableDishes(queryClient)
  await press(/^Öğle Menüsü/)
  await press('Mutfağa Gönder')
  // The order leaves as two prints. Which one comes first isn't settled, so the one to check is
  // found by its printer's port.
  await waitFor(() => expect(printerPrint).toHaveBeenCalledTimes(2))
  const atBar = printerPrint.mock.calls.find(([{ port }]) => port === 9101)
  expect(atBar?.[1].items.map(({ name }) => name)).toEqual(['Öğle Menüsü', 'AYRAN'])
})

// The second product is tapped while the first is being sent. When the answer comes, only what was
// sent may leave the dialog: one product stays there, and the new check has the first one alone.
test('products that are tapped while others are sent to the bill stay in the dialog', async () => {
  const { service, user, openChecks } = await openTable('Salon 1')
  await user.click(screen.getByRole('button', { name: 'Ürün Ekle' }))
  const dialog = within(await screen.findByRole('dialog'))
  await user.click(await dialog.findByRole('button', { name: /^AYRAN/ }))
  const release = service.next.hold('/pos/send-to-cashier')
  await user.click(dialog.getByRole('button', { name: 'Adisyona Ekle' }))
  await user.click(dialog.getByRole('button', { name: /^ŞALGAM/ }))
  release()
  await dialog.findByText('1 ürün')
  expect(openChecks().map(({ lines }) => lines.map(line => line.productName))).toEqual([
    ['Mercimek Çorbası', 'ÇAY'],
    ['AYRAN'],
  ])
})

// The choice of ingredients is open when the products before it are confirmed. The answer must not
// close that choice, and the dish then counts as the one product still to be sent.
test('a dish whose ingredients are being chosen outlasts the answer for those before it', async () => {
  const { service, user } = await openTable('Salon 1')
  await user.click(screen.getByRole('button', { name: 'Ürün Ekle' }))
  await user.click(await screen.findByRole('button', { name: /^AYRAN/ }))
  const release = service.next.hold('/pos/send-to-cashier')
  await user.click(screen.getByRole('button', { name: 'Adisyona Ekle' }))
  await user.click(screen.getByRole('button', { name: /^IHLAMUR/ }))
  const choose = await screen.findByRole('button', { name: 'Ekle' })
  release()
  await screen.findByText('Ürünler adisyona eklendi')
  await user.click(choose)
  await screen.findByText('1 ürün')
})

// The answer to the payment closes the bill behind the dialog. The page keeps the dialog's table
// apart from the opened one, so the tapped product is still there and can be sent to the same
// table.
test('products for the next guests stay in their dialog when the answer to the payment comes', async () => {
  const { service, user, payment } = await openTable('Salon 1')
  // Holds the list of bills that the payment reads first, which leaves time to open the dialog and
  // tap a product.
  const release = service.next.hold('/pos/orders')
  await user.click(payment.getByRole('button', { name: 'Ödemeyi Tamamla' }))
  await user.click(screen.getByRole('button', { name: 'Ürün Ekle' }))
  const dialog = within(await screen.findByRole('dialog'))
  await user.click(await dialog.findByRole('button', { name: /^AYRAN/ }))
  release()
  await screen.findByText(/tamamlandı!$/)
  await user.click(dialog.getByRole('button', { name: 'Adisyona Ekle' }))
  await screen.findByText('Ürünler adisyona eklendi')
})

// The till has already loaded its bills when the table orders for the first time, so its list says
// that the table is free. Coming from the waiter's screen must reload the bills before the table
// is opened.
test('a table that has just ordered for the first time opens from its waiter’s screen', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const table = restoTables(restaurant).all.find(({ name }) => name === 'Salon 7')
  const { user } = await openScreen(`/cashier?geri=${table?.id}`, { service })
  const press = async (name: string) => user.click(await screen.findByRole('button', { name }))
  // The list of bills is known from here on.
  await press('Masa Siparişine Dön')
  await screen.findByRole('heading', { name: 'Salon 7' })
  // Ordered behind the back of the page, after the first list was loaded and before the way back
  // to the till.
  waiterOrders(service, restaurant, 'Salon 7')
  await press('Kasaya Git')
  await screen.findByRole('region', { name: 'Ödeme' })
  screen.getByRole('heading', { level: 1, name: 'Salon 7' })
})

// The address asks for one table while the cashier opens another. The late answer may open its
// table only if nothing else is open, so the cashier's own choice stays.
test('the cashier keeps the bill that was opened while the one asked for before was still loading', async () => {
  const service = await signInToDemo()
  const table = restoTables(service.demo.restaurant).all.find(({ name }) => name === 'Salon 1')
  const client = createQueryClient()
  // With the bills in the cache, the floor is drawn at once and can be used while both requests
  // are held back.
  await client.fetchQuery(openChecksQuery())
  // The page reads the bills when it opens, and again for the table that the address names.
  const releases = [service.next.hold('/pos/orders'), service.next.hold('/pos/orders')]
  const user = showScreen(`/cashier?masa=${table?.id}`, client)
  await user.click(await screen.findByRole('button', { name: /^Salon 2/ }))
  for (const release of releases) release()
  // Nothing on the screen tells that the late answer was ignored, so the test gives it half a
  // second to do its harm before it looks.
  await wait(500)
  screen.getByRole('heading', { level: 1, name: 'Salon 2' })
})

// The guest owes 320 and pays 200 in cash and 120 onto the account. The cash must go into the
// chosen register, and only the 120 may be added to what the guest owes.
test('a guest pays their own part of the bill, some of it onto their account', async () => {
  const service = createService({ log: () => {} })
  restoOrderSettings(service.demo.restaurant).single.mode = 'customer'
  const { restaurant, user, payment, openChecks } = await openTable('Salon 6', service)
  const [check] = openChecks()
  if (!check) throw new Error('Nobody sits there')
  const due = dueOf(check)
  const owed = () => balanceOf(restaurant, 'nermin-ozturk')
  const before = owed()
  await user.click(payment.getByRole('radio', { name: 'Kredi Kartı' }))
  await user.click(await payment.findByRole('tab', { name: 'Müşteri Bazlı' }))
  await user.selectOptions(await payment.findByLabelText('Müşteri Seç'), 'Nermin Öztürk')
  // The card was chosen for the whole bill. The payment by guest has a choice of its own, which
  // starts with cash.
  expect(payment.getByRole('radio', { name: 'Nakit' })).toHaveProperty('checked', true)
  await user.selectOptions(payment.getByLabelText('Kasa'), 'Dükkân Kasası (K002)')
  await user.click(payment.getByRole('button', { name: 'Tümü Cari' }))
  // The bill grows, and shrinks again: no other way to pay may take the place of the chosen one.
  const [more] = await screen.findAllByRole('button', { name: 'Adedi artır' })
  // One more piece raises the part from 320 to 640. The 320 set for the account no longer cover
  // it, so the button is disabled rather than the rest going to another method unasked.
  if (more) await user.click(more)
  expect(payment.getByRole('button', { name: 'Ödemeyi Al (₺640,00)' })).toHaveProperty('disabled', true)
  const [less] = screen.getAllByRole('button', { name: 'Adedi azalt' })
  if (less) await user.click(less)
  expect(payment.getByLabelText("Cari'ye Yansıt")).toHaveProperty('value', '320')
  await user.clear(payment.getByLabelText('Nakit/Kart Tutarı'))
  // Typing 200 makes the rest of the 320 move to the account, which gives 120.
  await user.type(payment.getByLabelText('Nakit/Kart Tutarı'), '200')
  expect(payment.getByLabelText("Cari'ye Yansıt")).toHaveProperty('value', '120')
  await user.click(payment.getByRole('button', { name: 'Ödemeyi Al (₺320,00)' }))
  await screen.findByText('Nermin Öztürk ödemesi alındı!')
  await payment.findByText('Bu müşterinin tüm kalemleri ödendi.')
  expect([dueOf(check), owed()]).toEqual([due - 320, before + 120])
  expect(check.payments[0]?.part?.cashRegisterName).toBe('Dükkân Kasası')

  // This guest is a visitor without an account, so nothing can be put on one: the field is
  // disabled and its shortcut is missing.
  await user.selectOptions(await payment.findByLabelText('Müşteri Seç'), 'Kemal Bey’in misafiri (misafir)')
  expect(payment.getByLabelText(/^Cari'ye Yansıt/)).toHaveProperty('disabled', true)
  expect(payment.queryByRole('button', { name: 'Tümü Cari' })).toBeNull()
})

/** Opens the payment of a guest whose dishes, alone at the table, are on two checks. */
async function openGuestOnTwoChecks() {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  restoOrderSettings(restaurant).single.mode = 'customer'
  const own = checks(restaurant).all.filter(check => isOpen(check) && check.tableNo === 'Salon 5')
  // Both checks get the same guest on every line. Paying for that guest then takes one request per
  // check, which the tests below interrupt or count.
  const { id } = tableCustomers(restaurant).add({ restoTableId: own[0]?.restoTableId ?? '', name: 'Deniz' })
  for (const line of own.flatMap(({ lines }) => lines)) line.restoTableCustomerId = id
  const { user, payment } = await openTable('Salon 5', service)
  await user.click(await payment.findByRole('tab', { name: 'Müşteri Bazlı' }))
  await user.selectOptions(await payment.findByLabelText('Müşteri Seç'), 'Deniz (misafir)')
  return { service, own, user, payment }
}

// The dish is on the second check, yet the first one may not be booked either: the guest was told
// one amount for both. The next press takes the smaller part, which closes the first check.
test('nothing of a guest’s part is booked, if a waiter has just given one of the dishes to another guest', async () => {
  const { service, own, user, payment } = await openGuestOnTwoChecks()
  const before = own.map(paidOf)
  const [dish] = own[1]?.lines ?? []
  const waiter = clientOf(service, service.demo.people.owner)
  // Null takes the dish away from the guest without giving it to another one.
  await waiter.put(`/pos/orders/${own[1]?.id}/lines/${dish?.id}/assign`, { restoTableCustomerId: null })
  await user.click(payment.getByRole('button', { name: /^Ödemeyi Al/ }))
  await screen.findByText(/^Kayıt bu arada değişti/)
  expect(own.map(paidOf)).toEqual(before)
  await wait(SECOND_PRESS_MS)
  await user.click(payment.getByRole('button', { name: /^Ödemeyi Al/ }))
  await screen.findByText('Deniz ödemesi alındı!')
  expect(own[0] && isOpen(own[0])).toBe(false)
})

// Each request needs a key of its own. With a shared one, the second payment could be taken for a
// repetition of the first and never be booked.
test('a guest pays for dishes on two checks into the chosen account, each under a UUID of its own', async () => {
  const { service, own, user, payment } = await openGuestOnTwoChecks()
  const keys = watchArrivingKeys(service, '/pay-customer')
  await user.click(payment.getByRole('radio', { name: 'Kredi Kartı' }))
  await user.selectOptions(payment.getByLabelText('Banka Hesabı'), 'POS Hesabı - Poyraz Bankası')
  await user.click(payment.getByRole('button', { name: /^Ödemeyi Al/ }))
  await screen.findByText('Deniz ödemesi alındı!')
  // Two requests arrived, and the set still has two entries, so the keys differ.
  expect([keys.length, new Set(keys).size]).toEqual([2, 2])
  const accounts = own.map(({ payments }) => payments.at(-1)?.part?.bankAccountName)
  expect(accounts).toEqual(Array(2).fill('Poyraz Bankası - POS Hesabı'))
})

// The first check is booked and its answer is held back when the session ends, so the payment for
// the second can't succeed. The screen of the cashier is gone by then, and the message has to
// reach whoever comes next.
test('if a guest’s payment for a second check fails because the cashier has left, the next user learns of it', async () => {
  const { service, own, user, payment } = await openGuestOnTwoChecks()
  const release = service.next.hold(`/pos/orders/${own[0]?.id}/pay-customer`)
  await user.click(payment.getByRole('button', { name: /^Ödemeyi Al/ }))
  await waitFor(() => expect(own.map(isOpen)).toEqual([false, true]))
  // The service forgets the sessions as well, otherwise the second request might still be accepted
  // after the logout on the till.
  service.sessions.endWhere(() => true)
  useAuthStore.getState().logout()
  release()
  await screen.findByText(/^Önceki kullanıcının son işlemi kaydedilmemiş olabilir/)
})

// The question is asked for the old quantity, and the waiter raises it to 6 before the answer.
// Confirming must then delete nothing, because the cashier never saw the 6.
test('a dish of which a waiter has ordered more isn’t taken off the bill unseen', async () => {
  const service = await signInToDemo()
  const queryClient = createQueryClient()
  const user = showScreen('/cashier', queryClient)
  await user.click(await screen.findByRole('button', { name: /^Salon 1/ }))
  const check = checks(service.demo.restaurant).all.find(check => isOpen(check) && check.tableNo === 'Salon 1')
  const [remove] = await screen.findAllByRole('button', { name: 'Ürünü sil' })
  if (remove) await user.click(remove)
  const waiter = clientOf(service, service.demo.people.owner)
  await waiter.put(`/pos/orders/${check?.id}/lines/${check?.lines[0]?.id}/quantity`, { quantity: 6 })
  // The new quantity reaches the page while the question is open, which is what the comparison on
  // confirming relies on.
  await act(() => queryClient.refetchQueries(openChecksQuery()))
  const question = within(screen.getByRole('alertdialog'))
  await user.click(question.getByRole('button', { name: 'Sil' }))
  await screen.findByText(/^Adisyon başka bir cihazda değişti/)
  expect(check?.lines[0]?.quantity).toBe(6)
})

// The dialog was opened for Salon 1, but its checks now belong to Salon 7. The page follows the
// checks by their ids, so the new product lands where the guests sit.
test('products go to the table to which the waiter has just moved the guests', async () => {
  const service = await signInToDemo()
  const { restaurant } = service.demo
  const queryClient = createQueryClient()
  const user = showScreen('/cashier', queryClient)
  await user.click(await screen.findByRole('button', { name: /^Salon 1/ }))
  await user.click(await screen.findByRole('button', { name: 'Ürün Ekle' }))
  const dialog = within(await screen.findByRole('dialog'))
  await tappableDishes(queryClient)
  await user.click(await dialog.findByRole('button', { name: /^AYRAN/ }))
  const tableNamed = (wanted: string) => restoTables(restaurant).all.find(({ name }) => name === wanted)?.id
  const waiter = clientOf(service, service.demo.people.owner)
  await waiter.post(`/resto-tables/${tableNamed('Salon 1')}/move`, { targetTableId: tableNamed('Salon 7') })
  await act(() => queryClient.refetchQueries(openChecksQuery()))
  await user.click(dialog.getByRole('button', { name: 'Adisyona Ekle' }))
  await screen.findByText('Ürünler adisyona eklendi')
  // The newest check is the last in the list and is the one just made from the dialog.
  expect(checks(restaurant).all.at(-1)?.tableNo).toBe('Salon 7')
})

// The press on plus comes after the payment was pressed, so the guest pays the 240 that the button
// stood for. The late change then meets a closed check, and the cashier is told so.
test('a dish that is added just after the payment was pressed isn’t booked with it', async () => {
  const { service, user, payment, openChecks } = await openTable('Salon 1')
  const [check] = openChecks()
  const answerList = service.next.hold('/pos/orders')
  await user.click(payment.getByRole('button', { name: 'Ödemeyi Tamamla' }))
  const [more] = screen.getAllByRole('button', { name: 'Adedi artır' })
  if (more) await user.click(more)
  // Gives the change time to go out on its own, if nothing held it back, before the payment goes
  // on.
  await wait(1000)
  answerList()
  await screen.findByText(/tamamlandı!$/)
  expect(check && paidOf(check)).toBe(240)
  await screen.findByText(/^Bu adisyon kapanmış/)
})

// The service books the first check, but the till never gets the answer. It learns from the
// reloaded list that the part has shrunk. The receipt after the second payment must still have the
// dishes of both checks.
test('the last receipt has a check that a guest’s payment closed, though its answer got lost', async () => {
  const printing = vi.spyOn(printJobs, 'autoPrintCashierReceipt').mockResolvedValue('printed')
  onTestFinished(() => printing.mockRestore())
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  restoOrderSettings(restaurant).single.mode = 'customer'
  const own = checks(restaurant).all.filter(check => isOpen(check) && check.tableNo === 'Salon 5')
  const { id } = tableCustomers(restaurant).add({ restoTableId: own[0]?.restoTableId ?? '', name: 'Deniz' })
  for (const line of own.flatMap(({ lines }) => lines)) line.restoTableCustomerId = id
  const { user, payment, openChecks } = await openTable('Salon 5', service)
  await user.click(await payment.findByRole('tab', { name: 'Müşteri Bazlı' }))
  await user.selectOptions(await payment.findByLabelText('Müşteri Seç'), 'Deniz (misafir)')
  service.next.drop(`/pos/orders/${own[0]?.id}`)
  const whole = payment.getByRole('button', { name: /^Ödemeyi Al/ }).textContent
  await user.click(payment.getByRole('button', { name: /^Ödemeyi Al/ }))
  // The label has the amount, so a different text means that the till has caught up with the
  // booking. A press before that would still be for the whole part.
  await waitFor(() => expect(payment.getByRole('button', { name: /^Ödemeyi Al/ }).textContent).not.toBe(whole))
  await waitFor(() => expect(openChecks()).toHaveLength(1))
  await user.click(payment.getByRole('button', { name: /^Ödemeyi Al/ }))
  await waitFor(() => expect(printing).toHaveBeenCalled())
  expect(printing.mock.lastCall?.[0].items).toHaveLength(own.flatMap(({ lines }) => lines).length)
})
