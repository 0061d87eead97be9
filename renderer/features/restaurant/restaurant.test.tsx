/*
 * Runs the waiter's screen and the kitchen's screen against a simulated service and checks what
 * happens when answers come late or get lost, or when somebody else changes the same records. Many
 * tests open a table with openTable, arrange the fate of coming requests through service.next,
 * press buttons by their Turkish labels and then compare the screen with the service's own
 * records. A held request stays unanswered until the function that hold returned is called.
 * Changes by others are made through a second client or directly in the records, so the screen has
 * to find out about them by itself.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { expect, onTestFinished, test, vi } from 'vitest'
import * as printJobs from '@/print/jobs'
import { POS_ORDER_STATUS } from '@/services/api/pos'
import { unsentWork } from '@/services/keptForSession'
import { createQueryClient } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { canOpenPage } from '@/shell/app/access'
import { openScreen, signInToDemo, tappableDishes } from '@/testScreen'
import { Link } from '@/ui/Link'
import { sumMoney } from '@/utils/money'
import { wait } from '@/utils/wait'
import { waiterOrders } from '../../../stand-ins/service/demo/orders'
import { menuItems } from '../../../stand-ins/service/features/menu/menu'
import { checks, openChecksOf, totalOf } from '../../../stand-ins/service/features/restaurant/checks'
import { qrOrders } from '../../../stand-ins/service/features/restaurant/qrOrders'
import { restoOrderSettings } from '../../../stand-ins/service/features/restaurant/restoOrderSettings'
import { restoTables, tableCustomers } from '../../../stand-ins/service/features/restaurant/restoTables'
import { createService } from '../../../stand-ins/service/service'
import { clientOf } from '../../../stand-ins/service/testClient'
import RestoOrdersPage from './RestoOrdersPage'

/**
 * Waits for the button to appear and fails if it doesn't, so the steps of a test can follow each
 * other without waits of their own.
 */
const button = (name: string | RegExp) => screen.findByRole('button', { name })

/** The waiter's screen with one table open, as a link from elsewhere opens it. */
async function openTable(name: string, service = createService({ log: () => {} })) {
  const table = restoTables(service.demo.restaurant).getBy({ name })
  const { user, queryClient } = await openScreen(`/resto-orders?masa=${table.id}`, { service })
  await screen.findByRole('heading', { name })
  await tappableDishes(queryClient)
  const press = async (label: string | RegExp) => user.click(await button(label))
  return { service, restaurant: service.demo.restaurant, user, press, table }
}

test('a table can’t be freed while its open checks are unknown', async () => {
  const service = createService({ log: () => {} })
  // The failure is used up by one request, so the retry further down gets the real list.
  service.next.answer(500, {}, '/pos/orders')
  const { press } = await openTable('Salon 3', service)
  await screen.findByText('Açık adisyonlar alınamadı')
  expect(screen.queryByRole('button', { name: 'Masayı Kapat' })).toBeNull()
  await press('Tekrar Dene')
  await button(/^Mevcut Siparis · 1 adisyon/)
})

test('dishes that are tapped while an order is sent wait for the next order', async () => {
  const { service, restaurant, user, press, table } = await openTable('Salon 7')
  await press(/^Ezogelin/)
  await user.type(screen.getByRole('textbox', { name: 'Ezogelin Çorbası notu' }), 'limonsuz')
  // Keeps the order on its way while the second soup is tapped.
  const release = service.next.hold('/pos/send-to-kitchen')
  await press('Mutfaga Gonder')
  await press(/^Tavuk Suyu/)
  // A note for the first dish would no longer reach the kitchen.
  const isLocked = (dish: string) => screen.getByRole('textbox', { name: `${dish} notu` }).closest('[inert]') !== null
  // A line is locked by an inert ancestor. The soup that is being sent must have one, the soup
  // tapped meanwhile must not.
  expect(['Ezogelin Çorbası', 'Tavuk Suyu Çorba'].map(isLocked)).toEqual([true, false])
  release()
  await button(/^Mevcut Siparis · 1 adisyon · 95,00 TL/)
  await screen.findByText('1 urun')
  expect(screen.getByRole('textbox', { name: 'Tavuk Suyu Çorba notu' })).toBeDefined()
  // Only the first soup was sent, together with the note that was typed before sending.
  expect(openChecksOf(restaurant, table.id)[0]?.lines).toMatchObject([{ description: 'limonsuz' }])
})

test('an unsent order waits at its table until the guests have paid', async () => {
  const { service, restaurant, press, table } = await openTable('Salon 3')
  await press(/^Ezogelin/)
  // Takes the screen down and opens the table anew on the same service. What is still there
  // afterwards was kept outside the components.
  const comeBack = async () => {
    cleanup()
    await openTable('Salon 3', service)
    // Waits for the order's heading, because soup() looks only once and would otherwise find
    // nothing too early.
    return screen.findByRole('heading', { name: /Siparis$/ })
  }
  const soup = () => screen.queryByRole('textbox', { name: 'Ezogelin Çorbası notu' })
  await comeBack()
  expect(soup()).not.toBeNull()
  expect(unsentWork(canOpenPage)).toEqual(['Masa Sipariş (Salon 3)'])

  // The bill is paid by another client. This screen doesn't see the payment itself and has to
  // conclude from the checks it reads that the guests have left.
  const cashier = clientOf(service, service.demo.people.owner)
  for (const { id } of openChecksOf(restaurant, table.id))
    await cashier.post(`/pos/orders/${id}/pay`, { paymentMethod: 1 })
  await comeBack()
  await screen.findByText(/^Önceki hesap kapandı/)
  expect(soup()).toBeNull()
})

test('an unsent order follows guests whom a colleague moves, and so does the waiter who works on it', async () => {
  // Only intervals are faked, so that the time between two regular reads can be skipped. Timeouts
  // stay real.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'], shouldAdvanceTime: true })
  onTestFinished(() => void vi.useRealTimers())
  const { service, restaurant, press, table } = await openTable('Salon 3')
  const tableNamed = (name: string) => restoTables(restaurant).getBy({ name }).id
  const colleague = clientOf(service, service.demo.people.owner)
  // Moves the guests as a colleague would, then lets 15 seconds pass, after which the waiter's
  // screen must have noticed.
  const move = async (from = '', to = '') => {
    await colleague.post(`/resto-tables/${from}/move`, { targetTableId: to })
    await act(() => vi.advanceTimersByTimeAsync(15_000))
  }
  await press(/^Ezogelin/)
  await move(table.id, tableNamed('Bahçe 3'))
  await screen.findByRole('heading', { name: 'Bahçe 3' })
  await screen.findByText('Misafirler “Bahçe 3” masasına taşındı; gönderilmemiş ürünler de orada.')
  const soup = await screen.findByRole('textbox', { name: 'Ezogelin Çorbası notu' })

  await press('Masalara Don')
  // The order is off the screen now, so the second move happens while no table is open. The unsent
  // soup has to follow the guests all the same.
  expect(soup.isConnected).toBe(false)
  await move(tableNamed('Bahçe 3'), table.id)
  // Bahçe 3 is opened again: an order for new guests there must start empty.
  await press(/Bahçe 3/)
  await screen.findByText('Misafirler “Salon 3” masasına taşındı; gönderilmemiş ürünler de orada.')
  await screen.findByText('Siparis olusturmak icin urun ekleyin')
  await press('Masalara Don')
  await press(/Salon 3/)
  await press('Ek Siparisi Mutfaga Gonder')
  // One check was there from the start, the other comes from the soup that moved along twice and
  // was then sent.
  await waitFor(() => expect(openChecksOf(restaurant, table.id)).toHaveLength(2))
})

test('the payment of a table can’t be left while it is under way', async () => {
  const { service, user, press } = await openTable('Salon 1')
  await press('Hesabi Kapat')
  // The payment stays unanswered until release is called, which gives the test time to try both
  // ways out of the dialog.
  const release = service.next.hold('/pos/orders/')
  await press('Ödemeyi Tamamla')
  const dialog = within(screen.getByRole('dialog'))
  await waitFor(() => expect(dialog.getByRole('button', { name: 'Kapat' })).toHaveProperty('disabled', true))
  await user.keyboard('{Escape}')
  // getByRole throws if the region is gone, so this line is the check that Escape has closed
  // nothing.
  dialog.getByRole('region', { name: 'Ödeme' })
  release()
  await screen.findByRole('heading', { name: 'Masa Siparisleri' })
})

test('an alert of another table doesn’t drop a half-split bill unasked', async () => {
  const { demo } = await signInToDemo()
  const tableNamed = (name: string) => restoTables(demo.restaurant).getBy({ name }).id
  // Rendered by hand instead of with openScreen, because the test needs a link beside the page
  // that leads to another table, as an alert would.
  render(
    <QueryClientProvider client={createQueryClient()}>
      <MemoryRouter initialEntries={[`/resto-orders?masa=${tableNamed('Salon 1')}`]}>
        <Link to={`/resto-orders?masa=${tableNamed('Salon 3')}`}>Garson çağrısı</Link>
        <RestoOrdersPage />
      </MemoryRouter>
    </QueryClientProvider>,
  )
  const user = userEvent.setup()
  const press = async (label: string | RegExp) => user.click(await button(label))
  await press('Hesabi Kapat')
  await press('Hesabı Böl')
  await user.click(await screen.findByRole('tab', { name: 'Yüzde' }))
  await press('%50')
  // The alert is followed twice. After "Kal" the split must still be open, and only after "Ayrıl"
  // may the other table appear.
  await user.click(screen.getByText('Garson çağrısı'))
  await press('Kal')
  screen.getByRole('dialog', { name: 'Hesabı Böl' })
  await user.click(screen.getByText('Garson çağrısı'))
  await press('Ayrıl')
  await screen.findByRole('heading', { name: 'Salon 3' })
})

/** Pays the open table. The lists of open bills are held back: each returned function releases one. */
async function payBeforeNewLists({ service, restaurant, press, table }: Awaited<ReturnType<typeof openTable>>) {
  await press('Hesabi Kapat')
  const answerPayment = service.next.hold('/pos/orders/')
  await press('Ödemeyi Tamamla')
  // The service has booked the payment, though its answer is still held back. The holds for the
  // lists are set up only after this, so that they catch the lists read after the payment and not
  // earlier ones.
  await waitFor(() => expect(openChecksOf(restaurant, table.id)).toEqual([]))
  const lists = [1, 2].map(() => service.next.hold('/pos/orders'))
  // From here on the screen knows that the payment succeeded, but still has the checks from before
  // it.
  answerPayment()
  await screen.findByText('Ödeme başarıyla tamamlandı!')
  await press('Kapat')
  return lists
}

test('a dish that was sent just before the bill was opened is paid with it at once', async () => {
  const { service, press } = await openTable('Salon 1')
  await press(/^Ezogelin/)
  // Holds back the list that would contain the new soup, so the bill is opened while the screen's
  // own list lacks it.
  const answerList = service.next.hold('/pos/orders')
  await press('Ek Siparisi Mutfaga Gonder')
  await screen.findByText('Siparis mutfaga gonderildi!')
  await wait(100)
  await press('Hesabi Kapat')
  answerList()
  await screen.findByText('Masa Toplamı')
  await press('Ödemeyi Tamamla')
  // This message speaks for the whole table, so the soup that was sent last was part of the
  // payment.
  await screen.findByText('Masa ödemesi tamamlandı!')
})

test('a table whose payment lost its answer closes without its unsent dishes', async () => {
  const { service, restaurant, press, table } = await openTable('Salon 1')
  await press(/^Ezogelin/)
  await press('Hesabi Kapat')
  // The service carries out the payment, but the screen gets a 502 instead of the answer. It has
  // to find out from the service that nothing is due any more.
  service.next.drop('/pos/orders/', 502)
  await press('Ödemeyi Tamamla')
  await screen.findByRole('heading', { name: 'Masa Siparisleri' })
  expect(openChecksOf(restaurant, table.id)).toEqual([])
  // The table is shown as free. Opening it again must give an empty order, because the unsent soup
  // belonged to guests who have left.
  await press(/Boş *Salon 1/)
  await screen.findByText('Siparis olusturmak icin urun ekleyin')
})

test('dishes for the next guests, tapped right after the payment, stay', async () => {
  const opened = await openTable('Salon 1')
  const { press } = opened
  // This soup is for the guests who are about to pay and is never sent. It has to disappear, while
  // the one tapped after the payment stays.
  await press(/^Ezogelin/)
  const lists = await payBeforeNewLists(opened)
  await press(/^Tavuk Suyu/)
  // Only with these answers does the screen learn that the old checks are gone, which is when it
  // could wrongly clear the new soup as well.
  for (const answer of lists) answer()
  await waitFor(() => expect(screen.queryByRole('textbox', { name: 'Ezogelin Çorbası notu' })).toBeNull())
  screen.getByRole('textbox', { name: 'Tavuk Suyu Çorba notu' })
})

test('a dish whose ingredients are being chosen outlasts the bills that are read after the payment', async () => {
  const opened = await openTable('Salon 1')
  const { press } = opened
  const lists = await payBeforeNewLists(opened)
  await press(/^IHLAMUR/)
  const chooser = await screen.findByRole('dialog')
  for (const answer of lists) answer()
  // Nothing visible announces that the lists have been read, so the test gives them half a second.
  await wait(500)
  // Looks at the very element that was found before. A dialog that was closed and opened again
  // would fail too.
  expect(chooser.isConnected).toBe(true)
})

test('the next guests’ order isn’t left when the answer comes that their table is clean', async () => {
  const { service, press } = await openTable('Bahçe 2')
  // Holds the answer to "Temizlendi", so that the soup for the next guests is tapped before it
  // arrives.
  const release = service.next.hold('/resto-tables/')
  await press('Temizlendi')
  await press(/^Ezogelin/)
  release()
  await screen.findByText('Masa temizlendi, boşa alındı')
  // The note field exists only while the table's order is shown, so finding it means that the
  // waiter wasn't sent back to the floor.
  screen.getByRole('textbox', { name: 'Ezogelin Çorbası notu' })
})

test('a dish whose ingredients are being chosen outlasts the answer that the table is clean', async () => {
  const { service, press } = await openTable('Bahçe 2')
  const release = service.next.hold('/resto-tables/')
  await press('Temizlendi')
  // Here the dialog is open when the answer arrives, and no dish is in the order yet that could
  // keep the table open.
  await press(/^IHLAMUR/)
  const chooser = await screen.findByRole('dialog')
  release()
  await screen.findByText('Masa temizlendi, boşa alındı')
  expect(chooser.isConnected).toBe(true)
})

test('a dish of which a colleague has added more isn’t taken off the bill unseen', async () => {
  const { service, restaurant, user, press, table } = await openTable('Salon 1')
  const [check] = openChecksOf(restaurant, table.id)
  const [dish] = check?.lines ?? []
  await press(/^Mevcut Siparis/)
  await press(`${dish?.productName}: çıkar`)
  const colleague = clientOf(service, service.demo.people.owner)
  // The question whether to remove the dish is already open when the quantity becomes 6, so the
  // waiter's answer rests on an outdated bill.
  await colleague.put(`/pos/orders/${check?.id}/lines/${dish?.id}/quantity`, { quantity: 6 })
  await user.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Çıkar' }))
  await screen.findByText(/^Kayıt bu arada değişti/)
  // check is the service's own record, not a copy from the start of the test. A quantity of 6
  // means that the removal was refused.
  expect(check?.lines[0]?.quantity).toBe(6)
})

test('the bill on paper has what a colleague has just added', async () => {
  // The spy replaces nothing: the real function still runs, and its arguments can be read
  // afterwards.
  const printing = vi.spyOn(printJobs, 'autoPrintReceipt')
  onTestFinished(() => printing.mockRestore())
  const { service, restaurant, press, table } = await openTable('Salon 1')
  // Once the button is there, the screen has loaded the table. The order added next is therefore
  // unknown to it when the bill is asked for.
  await button('Hesap Iste')
  waiterOrders(service, restaurant, 'Salon 1')
  await press('Hesap Iste')
  await waitFor(() => expect(printing).toHaveBeenCalled())
  const due = openChecksOf(restaurant, table.id).map(totalOf)
  // Both checks must be on the paper: the total of the first printout is compared with the sum
  // over the service's records.
  expect([due.length, printing.mock.calls[0]?.[0].totalAmount]).toEqual([2, sumMoney(due)])
})

test('closing a table that guests still order from asks first', async () => {
  const { service, restaurant, user, press, table } = await openTable('Salon 7')
  // Waits until the guests' order that needs approval is shown, so that the question about closing
  // can count it.
  await button('Onayla (Mutfağa Gönder)')
  await press('Masayı Aktif Et')
  await press('Masayı Kapat')
  const question = within(await screen.findByRole('alertdialog'))
  question.getByText(/onay bekleyen 1 QR siparişi var/)
  const release = service.next.hold('/resto-tables/')
  await user.click(question.getByRole('button', { name: 'Masayı Kapat' }))
  // While the closing is under way, the question can't be dismissed.
  await waitFor(() => expect(question.getByRole('button', { name: 'Kapat' })).toHaveProperty('disabled', true))
  release()
  await screen.findByText('Masa kapatıldı, boşa alındı')
  await screen.findByRole('heading', { name: 'Masa Siparisleri' })
  // Closing the table has also cancelled the order that its guests were waiting to have approved.
  expect(qrOrders(restaurant).getBy({ restoTableId: table.id }).status).toBe('cancelled')
})

test('closing a table doesn’t cancel an order unseen that its guests have just sent', async () => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const table = restoTables(restaurant).getBy({ name: 'Salon 7' })
  const order = qrOrders(restaurant).getBy({ restoTableId: table.id })
  // The order is marked as rejected while the screen loads and gets its real status back later, as
  // if the guests had sent it at that moment.
  const { status } = order
  order.status = 'rejected'
  const { press } = await openTable('Salon 7', service)
  await press('Masayı Aktif Et')
  await button('Masayı Kapat')
  // Time for the screen to read the guests' orders while this one still counts as rejected.
  await wait(500)
  order.status = status
  // The first attempt is refused, because the screen doesn't know of the order yet. The second one
  // asks and names it.
  await press('Masayı Kapat')
  await screen.findByText(/^Kayıt bu arada değişti/)
  await press('Masayı Kapat')
  await screen.findByText(/onay bekleyen 1 QR siparişi var/)
  expect(order.status).toBe(status)
})

test.each([
  ['keeps its guest while the settings are still loading', false],
  ['goes to the whole table if a colleague has removed its guest', true],
])('an order from before a restart %s', async (_, isRemoved) => {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  // In this mode a dish can be assigned to one guest of the table, which both cases rely on.
  restoOrderSettings(restaurant).single.mode = 'customer'
  const { user, press, table } = await openTable('Salon 6', service)
  const guest = tableCustomers(restaurant).getBy({ restoTableId: table.id })
  await screen.findByRole('heading', { name: 'Müşteriler (3)' })
  await press(/^Ezogelin/)
  await user.selectOptions(await screen.findByRole('combobox', { name: 'Ezogelin Çorbası kimin' }), guest.id)
  // The soup with its guest is unsent at this point, so it has to survive the screen's removal.
  cleanup()
  // Either the guest is gone, or the settings are held back and never released, so that the order
  // is sent before the screen has read them.
  if (isRemoved) tableCustomers(restaurant).remove(guest.id)
  else service.next.hold('/settings/resto-order')
  const again = await openTable('Salon 6', service)
  if (isRemoved) await screen.findByRole('heading', { name: 'Müşteriler (2)' })
  await again.press('Ek Siparisi Mutfaga Gonder')
  await screen.findByText('Siparis mutfaga gonderildi!')
  const [line] = openChecksOf(restaurant, table.id).at(-1)?.lines ?? []
  // null stands for the whole table. The newest check is the last one, hence at(-1) above.
  expect(line?.restoTableCustomerId).toBe(isRemoved ? null : guest.id)
})

test("a guest's order goes to the kitchen at today's prices, and one that can't be made is refused", async () => {
  const { restaurant, press } = await openTable('Salon 1')
  const coffee = menuItems(restaurant).getBy({ name: 'TÜRK KAHVESİ' })
  // Taken off the menu behind the screen's back. The approval must fail, and the dish must then
  // vanish from the waiter's menu as well.
  coffee.isActive = false
  await press('Onayla (Mutfağa Gönder)')
  await screen.findByText('Talepteki bir ürün artık menüde yok.')
  await waitFor(() => expect(screen.queryByRole('button', { name: /^TÜRK KAHVESİ/ })).toBeNull())
  // The dish is back, but dearer than when the guest ordered it. The message has to name both
  // sums, 160,00 as requested and 180,00 as sent.
  Object.assign(coffee, { isActive: true, price: 90 })
  await press('Onayla (Mutfağa Gönder)')
  await screen.findByText(/talep 160,00 TL → mutfağa 180,00 TL/)
  await button(/^Mevcut Siparis · 2 adisyon · 420,00 TL/)
  await button(/^TÜRK KAHVESİ.*90,00 TL/)
})

test('where guests pay separately, a guest with a sent order can’t be removed from the table', async () => {
  const service = createService({ log: () => {} })
  restoOrderSettings(service.demo.restaurant).single.mode = 'customer'
  const { user, press, table } = await openTable('Salon 6', service)
  await screen.findByRole('heading', { name: 'Müşteriler (3)' })
  await press('Müşteri Ekle')
  // The spaces around the name must not become part of it, since the guest is chosen by the bare
  // name further down.
  await user.type(screen.getByRole('textbox', { name: /Misafir Adı/ }), ' Deniz {Enter}')
  await screen.findByRole('heading', { name: 'Müşteriler (4)' })

  const shares = within(screen.getByRole('region', { name: 'Müşteri Bazlı Özet' }))
  // A guest to whom nothing is assigned has no share yet.
  expect(shares.queryByText(/Deniz/)).toBeNull()
  await press(/^Mevcut Siparis/)
  // AYRAN has already been sent. Assigning it gives the new guest a share of the bill, and from
  // then on the removal is refused.
  await user.selectOptions(screen.getByRole('combobox', { name: 'AYRAN kimin' }), 'Deniz')
  await shares.findByText(/Deniz/)
  await press('Deniz: Masadan çıkar')
  await screen.findByText(/^Bu müşteriye atanmış siparişler var/)

  // "Masa Ortak" gives the dish back to the whole table, so nothing that was sent belongs to the
  // guest any more.
  await user.selectOptions(screen.getByRole('combobox', { name: 'AYRAN kimin' }), 'Masa Ortak')
  await waitFor(() => expect(shares.queryByText(/Deniz/)).toBeNull())
  await press(/^Ezogelin/)
  // A dish that hasn't been sent doesn't keep its guest at the table. The removal succeeds, and
  // the soup falls to the whole table, which the null at the end confirms.
  await user.selectOptions(screen.getByRole('combobox', { name: 'Ezogelin Çorbası kimin' }), 'Deniz')
  await press('Deniz: Masadan çıkar')
  await screen.findByRole('heading', { name: 'Müşteriler (3)' })
  await press('Ek Siparisi Mutfaga Gonder')
  await screen.findByText('Siparis mutfaga gonderildi!')
  const sent = openChecksOf(service.demo.restaurant, table.id).flatMap(({ lines }) => lines)
  expect(sent.find(({ productName }) => productName === 'Ezogelin Çorbası')?.restoTableCustomerId).toBeNull()
})

test('a kitchen screen that fails to load its orders doesn’t look empty', async () => {
  const service = createService({ log: () => {} })
  // Only the first load fails. A retry must be offered instead of an empty kitchen, and it gets
  // the real orders.
  service.next.answer(500, {}, '/pos/orders')
  const { user } = await openScreen('/kitchen', { service })
  await user.click(await button('Tekrar Dene'))
  const before = await screen.findAllByRole('article')
  const [toTable] = await screen.findAllByRole('button', { name: 'Masaya Servis Et' })
  // The condition is there for the type only, as findAllByRole fails when there is no button.
  if (toTable) await user.click(toTable)
  await waitFor(() => expect(screen.getAllByRole('article')).toHaveLength(before.length - 1))
})

test('waiter calls go from the floor with the right to answer them', async () => {
  await openScreen('/resto-orders', { person: 'staff' })
  await screen.findByText(/^Garson Çağrıları/)
  // Takes away all rights but the one for orders while the screen is open. act lets the components
  // follow before the next step.
  act(() => useAuthStore.setState({ allowedModules: ['resto_orders'] }))
  // The floor itself has to stay, so that the missing calls aren't simply the result of a page
  // that was closed.
  await screen.findByRole('heading', { name: 'Masa Siparisleri' })
  expect(screen.queryByText(/^Garson Çağrıları/)).toBeNull()
})

test('the kitchen gets the ticket of a guest’s order though the network went away during its approval', async () => {
  const printing = vi.spyOn(printJobs, 'autoPrintKitchenOrder')
  onTestFinished(() => printing.mockRestore())
  const { service, press } = await openTable('Salon 1')
  // Two disturbances are lined up for the same path, so the approval meets both before the screen
  // may report success and print the ticket.
  service.next.drop('/resto-qr-orders/')
  service.next.lose('/resto-qr-orders/')
  await press('Onayla (Mutfağa Gönder)')
  await screen.findByText('QR siparişi onaylandı, mutfağa gönderildi')
  await waitFor(() => expect(printing).toHaveBeenCalledOnce())
})

test('an order whose answer a gateway has lost prints its ticket, once', async () => {
  const printing = vi.spyOn(printJobs, 'autoPrintKitchenOrder')
  onTestFinished(() => printing.mockRestore())
  const { service, restaurant, press, table } = await openTable('Salon 7')
  await press(/^Ezogelin/)
  // The service creates the order, but the screen gets a 504. Sending it again as a new order
  // would have the soup cooked twice, and giving up would leave the kitchen without a ticket.
  service.next.drop('/pos/send-to-kitchen', 504)
  await press('Mutfaga Gonder')
  await screen.findByText('Siparis mutfaga gonderildi!')
  await waitFor(() => expect(printing).toHaveBeenCalledOnce())
  // A single check shows that the order wasn't created a second time.
  expect(openChecksOf(restaurant, table.id)).toHaveLength(1)
})

test('a cook finishes one order while the server still answers for another', async () => {
  const { service, user } = await openScreen('/kitchen')
  const ready = await screen.findAllByRole('button', { name: 'Masaya Servis Et' })
  // The first click leads to a request that hangs. The second order has to be accepted all the
  // same, and after the release both must be gone.
  const release = service.next.hold('/pos/orders')
  for (const button of ready.slice(0, 2)) await user.click(button)
  release()
  await waitFor(() =>
    expect(screen.getAllByRole('button', { name: 'Masaya Servis Et' })).toHaveLength(ready.length - 2),
  )
})

test('the orders that a cook finishes in quick succession are checked with one list', async () => {
  const { service, user } = await openScreen('/kitchen')
  const ready = await screen.findAllByRole('button', { name: 'Masaya Servis Et' })
  const release = service.next.hold('/pos/orders')
  // The spy starts after the screen has loaded, so it counts only requests that the clicks cause.
  const requests = vi.spyOn(service, 'handle')
  for (const button of ready.slice(0, 3)) await user.click(button)
  // While the first list is still on its way, the second and third click must not ask for lists of
  // their own.
  expect(requests.mock.calls.filter(([{ url }]) => url.includes('/pos/orders'))).toHaveLength(1)
  release()
  await waitFor(() =>
    expect(screen.getAllByRole('button', { name: 'Masaya Servis Et' })).toHaveLength(ready.length - 3),
  )
})

test('a cook learns that the guests have already paid for an order', async () => {
  const { service, user } = await openScreen('/kitchen')
  // The default value only satisfies the type, because findAllByRole fails when no button is
  // found.
  const [served = document.body] = await screen.findAllByRole('button', { name: 'Masaya Servis Et' })
  // A ticket is labelled with its number after a #, which slice removes for the search in the
  // records.
  const number = served.closest('article')?.getAttribute('aria-label')
  const order = checks(service.demo.restaurant).getBy({ documentNo: number?.slice(1) })
  // Changed directly in the record, so the kitchen's screen still shows the order as open when it
  // is clicked.
  order.orderStatus = POS_ORDER_STATUS.paid
  await user.click(served)
  await screen.findByText(`${number} artık mutfakta değil.`)
  // The click must not overwrite the payment with a kitchen status.
  expect(order.orderStatus).toBe(POS_ORDER_STATUS.paid)
})

test('an order goes to the cash desk with its receipt though the line broke for a moment at the press', async () => {
  const printing = vi.spyOn(printJobs, 'autoPrintCashierReceipt')
  onTestFinished(() => printing.mockRestore())
  const service = createService({ log: () => {} })
  restoOrderSettings(service.demo.restaurant).single.printReceiptOnSendToCashier = true
  const { user } = await openScreen('/kitchen', { service })
  const [ready = document.body] = await screen.findAllByRole('button', { name: 'Kasaya Gönder' })
  // Kept so that the wrapper below can pass each request on, with the service as its this.
  const { handle } = service
  service.handle = request => {
    // The loss is set up at the moment of the writing request. Set up earlier, it could be used up
    // by one of the lists that are read from the same path.
    if (request.method === 'PUT') service.next.lose('/pos/orders')
    return handle.call(service, request)
  }
  service.next.drop('/pos/orders')
  await user.click(ready)
  // Waits longer than the library's usual second, since the answer comes only after the
  // disturbances have been overcome.
  await screen.findByText('Sipariş hazır olarak işaretlendi!', {}, { timeout: 3000 })
  expect(printing).toHaveBeenCalledOnce()
})

test('an order of which the cash desk has just added more isn’t ready unseen', async () => {
  const { service, user } = await openScreen('/kitchen')
  const [served] = await screen.findAllByRole('button', { name: 'Masaya Servis Et' })
  const number = served?.closest('article')?.getAttribute('aria-label')
  const order = checks(service.demo.restaurant).all.find(({ documentNo }) => `#${documentNo}` === number)
  // Narrows the types for the lines below and stops with a clear message if the kitchen is empty.
  if (!served || !order?.lines[0]) throw new Error('The kitchen has no order')
  // One more portion in the service's record, while the cook still sees the old quantity.
  order.lines[0].quantity++
  await user.click(served)
  await screen.findByText(/^Kayıt bu arada değişti/)
  // The order has to stay in the kitchen, or the added portion would never be made.
  expect(order.orderStatus).toBe(POS_ORDER_STATUS.inKitchen)
})

test('a ticket comes out where its dishes are made, although the groups of dishes are still being read', async () => {
  const printing = vi.spyOn(printJobs, 'autoPrintKitchenOrder')
  onTestFinished(() => printing.mockRestore())
  const service = createService({ log: () => {} })
  // Released only at the very end, so this request for the groups is still unanswered when the
  // ticket is printed.
  const release = service.next.hold('/product-groups')
  const { press } = await openTable('Salon 7', service)
  await press(/^Ezogelin/)
  await press('Mutfaga Gonder')
  await waitFor(() => expect(printing).toHaveBeenCalled())
  // The second argument must already have entries. An empty one would mean that the ticket was
  // printed without waiting for what it needs.
  expect(printing.mock.calls[0]?.[1]?.size).toBeGreaterThan(0)
  release()
})

test('the kitchen reads the dishes of a set menu that a guest ordered, although the menu is still being read', async () => {
  const printing = vi.spyOn(printJobs, 'autoPrintKitchenOrder')
  onTestFinished(() => printing.mockRestore())
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const { id, name } = menuItems(restaurant).getBy({ name: 'Öğle Menüsü' })
  const order = qrOrders(restaurant).getBy({ tableName: 'Salon 1' })
  // The line holds the set menu's name and id, but not the dishes that belong to it.
  order.lines = [{ name, quantity: 1, unitPrice: 390, menuItemId: id }]
  // The function that would release the request isn't kept, so this read of the menu stays
  // unanswered until the test ends.
  service.next.hold('/menu-items')
  const { user } = await openScreen(`/resto-orders?masa=${order.restoTableId}`, { service })
  await user.click(await button('Onayla (Mutfağa Gönder)'))
  await waitFor(() => expect(printing).toHaveBeenCalled())
  // AYRAN isn't named in the order, so it can only come from the contents of the set menu.
  expect(printing.mock.calls[0]?.[0].items.map(dish => dish.name)).toContain('AYRAN')
})
