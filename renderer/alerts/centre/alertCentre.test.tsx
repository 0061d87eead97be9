// @vitest-environment happy-dom

import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, onTestFinished, test, vi } from 'vitest'
import { noteLostTicket, showLostTickets, tenantAtWork } from '@/print/lostTickets'
import { TestConnection } from '@/realtime/testConnection'
import { CourierOrderStatus, ExternalPlatform } from '@/services/enums/courier'
import { WaiterCallStatus } from '@/services/enums/restaurant'
import { beginKitchenSend, rememberKitchenSend } from '@/services/offline/kitchenSends'
import { useAuthStore } from '@/services/session'
import { Toasts } from '@/ui/Toasts'
import { takeOrder, waiterOrders } from '../../../stand-ins/service/demo/orders'
import { DEMO_SHOP, shopLines } from '../../../stand-ins/service/demo/store'
import { receiveCourierOrder } from '../../../stand-ins/service/features/courier/courierOrders'
import { couriers } from '../../../stand-ins/service/features/courier/couriers'
import {
  assignCourier,
  courierOrders,
  type DemoCourierOrder,
  moveOrder,
} from '../../../stand-ins/service/features/courier/orderProgress'
import { CheckStatus, checks, endCheck, sendToKitchen } from '../../../stand-ins/service/features/restaurant/checks'
import { orderFromTable } from '../../../stand-ins/service/features/restaurant/qrOrders'
import { callWaiter, waiterCalls } from '../../../stand-ins/service/features/restaurant/waiterCalls'
import { shopperOrders } from '../../../stand-ins/service/features/store/shopOrders'
import { act as step } from '../../../stand-ins/service/features/trade/orders'
import { Fields } from '../../../stand-ins/service/fields'
import { createService } from '../../../stand-ins/service/service'
import { showScreen, signInToDemo } from '../../testScreen'
import { onOpenMenuChatThreadRequest, registerMenuChatPanel, setVisibleMenuChatThread } from '../chat/panels'
import { registerPackageBoard } from '../courier/packageBoard'
import { useOrderAlertQueue } from '../queue/useOrderAlertQueue'
import { useAlarm } from '../sound/alarm'
import { openCounter, shownToasts } from './testCounter'

vi.mock('@microsoft/signalr', async original => ({
  ...(await original<object>()),
  HubConnectionBuilder: (await import('@/realtime/testConnection')).HubConnectionBuilder,
}))

/**
 * Null when no card is shown, so that a test can also assert its absence. More than one card at a
 * time would make the query throw.
 */
const card = () => screen.queryByRole('alertdialog')
/**
 * Waits, because the text is looked up again until it appears or the time runs out. The first
 * number is the card in view and the second the length of the queue, so `1 / 3` means that two
 * more follow.
 */
const cardsWait = (count: number) => screen.findByText(`1 / ${count}`)
/**
 * Looks inside the card only, so a button of the same name elsewhere on the page is not pressed by
 * mistake. Throws at once when no card is shown.
 */
const buttonOf = (name: string) => within(screen.getByRole('alertdialog')).getByRole('button', { name })
/** Without a pointer, because a new card ignores that for a moment. */
const press = (name: string) => fireEvent.click(buttonOf(name))

/** A press that began before the card appeared. */
function pressPage(name: string) {
  // A `detail` of 1 is what a browser reports for a single pointer click. `press` sends 0, as a
  // key press on a button does, and so passes the short time in which a new card ignores the
  // pointer.
  const click = new MouseEvent('click', { bubbles: true, detail: 1 })
  // `timeStamp` is a read-only getter of events, so an own property has to cover it. Zero lies
  // before the appearance of any card.
  Object.defineProperty(click, 'timeStamp', { value: 0 })
  fireEvent(buttonOf(name), click)
}

// The first order comes by the hub and is then found again in the polled list. The second is only
// in the list. Both ways must end in one card and one toast for each order.
test('every order is announced once, whether the hub or a list brings it first', async () => {
  const { service, restaurant, nextPoll } = await openCounter()
  expect(card()).toBeNull()

  const { documentNo } = waiterOrders(service, restaurant, 'Salon 2')
  await cardsWait(1)
  await nextPoll()
  expect(screen.getByText(documentNo)).toBeDefined()
  await cardsWait(1)

  // `takeOrder` gets no service through which it could push an event, so only the next poll can
  // bring this order.
  const second = takeOrder(restaurant, 'Salon 5')
  await nextPoll()
  await cardsWait(2)
  expect(shownToasts()).toHaveLength(2)

  // This press is older than the card and must do nothing: the count stays at 2. The same button
  // then works with `press`.
  pressPage('Siparişe Git')
  await cardsWait(2)
  press('Siparişe Git')
  expect(location.hash).toBe('#/resto-orders')
  // Opening the first order takes only its own card away. The next one moves up, and the alarm
  // goes on because an order still waits.
  expect(card()?.textContent).toContain(`Salon 5 - Sipariş ${second.documentNo}`)
  expect(useAlarm.getState().isRinging).toBe(true)
  press('Kapat')
  expect([card(), shownToasts(), useAlarm.getState().isRinging]).toEqual([null, [], false])
})

// Three entries wait, two packages and a table's order. The page that opens shows both packages,
// so one press removes both and 3 - 2 = 1 card is left, with one toast.
test('the list of package orders opens once for all of them', async () => {
  const { service, restaurant } = await openCounter()
  for (const orderNo of ['PK-1', 'PK-2']) receiveCourierOrder(service, restaurant, { orderNo })
  waiterOrders(service, restaurant, 'Salon 2')
  await cardsWait(3)
  press('Siparişe Git')
  expect(location.hash).toBe('#/courier/orders')
  await cardsWait(1)
  expect([card()?.textContent, shownToasts()]).toEqual([expect.stringContaining('Salon 2'), [expect.anything()]])
})

test('a list of package orders that leaves some out opens for one of them', async () => {
  const { service, restaurant } = await openCounter()
  const user = showScreen('/courier/orders')
  // The filter hides PK-2, which comes from Trendyol. An order that the employee can't see on the
  // page must keep its card, so the press removes only PK-1.
  await user.selectOptions(await screen.findByLabelText('Platform'), 'Getir')
  receiveCourierOrder(service, restaurant, { orderNo: 'PK-1', externalPlatform: ExternalPlatform.Getir })
  receiveCourierOrder(service, restaurant, { orderNo: 'PK-2', externalPlatform: ExternalPlatform.Trendyol })
  await cardsWait(2)
  press('Siparişe Git')
  await cardsWait(1)
  expect(card()?.textContent).toContain('PK-2')
})

test('a table’s calls share one message, and its orders open together', async () => {
  const { service, restaurant } = await openCounter()
  // Three calls from two tables give two toasts, because the second call of Masa 4 joins the
  // message that is already there.
  for (const table of ['Masa 4', 'Masa 5', 'Masa 4']) callWaiter(service, restaurant, 'Bahçe', table)
  await waitFor(() => expect(shownToasts()).toHaveLength(2))
  expect(useAlarm.getState().isRinging).toBe(true)
  // Two of the three orders belong to masa-9. Opening the first one shows that table with both, so
  // 3 - 2 = 1 card remains, the one for masa-8.
  for (const restoTableId of ['masa-9', 'masa-8', 'masa-9']) orderFromTable(service, restaurant, { restoTableId })
  await cardsWait(3)
  press('Siparişe Git')
  await cardsWait(1)
})

test('a package order leads nowhere while the board with all packages is in sight', async () => {
  const { service, restaurant } = await openCounter()
  location.hash = '/dashboard'
  const release = registerPackageBoard()
  // Each pass expects the address after its press. In the first the board is registered, so the
  // card closes and the page stays. `release` then takes the board away, and the second press
  // leads to the list of packages.
  for (const hash of ['#/dashboard', '#/courier/orders']) {
    receiveCourierOrder(service, restaurant, {})
    await cardsWait(1)
    press('Siparişe Git')
    expect([location.hash, card()]).toEqual([hash, null])
    release()
  }
})

test('a card stays until an employee has begun with its order, here or elsewhere', async () => {
  const { service, restaurant, nextPoll } = await openCounter()
  // Reads the order numbers from the queue itself, since the card shows just one entry at a time.
  // An entry without a number adds nothing to the result.
  const waiting = () =>
    useOrderAlertQueue.getState().queue.entries.flatMap(({ details }) => details.find(isOrderNumber)?.value ?? [])
  const isOrderNumber = ({ label }: { label: string }) => label === 'Sipariş No'
  const [begun, untouched, assigned] = ['PK-1', 'PK-2', 'PK-3'].map(orderNo =>
    receiveCourierOrder(service, restaurant, { orderNo }),
  ) as [DemoCourierOrder, DemoCourierOrder, DemoCourierOrder]
  const [served, cooked] = [takeOrder(restaurant, 'Salon 2'), takeOrder(restaurant, 'Salon 5')]
  // The lists must hold the orders before anything happens to them. The desk compares a package
  // with the status at its first sight, so one first seen as Preparing would be measured against
  // that status.
  await nextPoll()
  await nextPoll()
  await cardsWait(5)

  // A courier alone doesn't end the alert, because the package has no kitchen document yet. The
  // move to Preparing below gives PK-1 one, which does end it, and the paid check ends the alert
  // for Salon 2.
  assignCourier(service, restaurant, assigned, couriers(restaurant).getBy({ currentOrderId: null }).id)
  moveOrder(service, restaurant, begun, CourierOrderStatus.Preparing)
  endCheck(restaurant, served, CheckStatus.Paid)
  service.next.online = false
  await nextPoll()
  // Five alerts plus the kitchen order of PK-1 make six. A poll that can't reach the service says
  // nothing about which orders are done, so it must not close any.
  expect(waiting()).toHaveLength(6)
  service.next.online = true
  await nextPoll()
  // Of the six, the package alert of PK-1 and the paid check of Salon 2 go once the service
  // answers again. That leaves these four. Both sides are sorted below because the order in the
  // queue doesn't matter here.
  const stay = [
    untouched.orderNo,
    assigned.orderNo,
    cooked.documentNo,
    checks(restaurant).get(begun.kitchenDocumentId ?? '').documentNo,
  ]
  expect(waiting().sort()).toEqual(stay.sort())

  // From here on the lists belong to another branch. That an order is missing from them is no sign
  // that somebody has handled it, so the four alerts must outlast both polls.
  useAuthStore.setState({ activeBranchId: 'other' })
  courierOrders(restaurant).remove(untouched.id)
  checks(restaurant).remove(cooked.id)
  await nextPoll()
  await nextPoll()
  expect(waiting().sort()).toEqual(stay.sort())
})

// An owner hears of a package on arrival, so its kitchen order is held back, except at the
// kitchen's screen, where a cook may be using that account. Staff without the courier module hear
// of it only when the kitchen gets it.
test.each<[person: 'owner' | 'staff', page: string, kinds: string[]]>([
  ['owner', '/dashboard', ['courier']],
  ['owner', '/kitchen', ['courier', 'order']],
  // Without the courier module.
  ['staff', '/dashboard', ['order']],
])('a package that goes to the kitchen is announced to the %s at %s as %j', async (person, page, kinds) => {
  const { service, restaurant, nextPoll } = await openCounter(person)
  location.hash = page
  // Collects the entries of every queue change, including those that are closed later. The key
  // makes an entry count once, however often the queue changes while it waits.
  const announced = new Map<string, string>()
  onTestFinished(
    useOrderAlertQueue.subscribe(({ queue }) => {
      for (const { key, kind } of queue.entries) announced.set(key, kind)
    }),
  )
  // The customer's name matters: `kitchenOrderAlert` recognises a package by the name of a courier
  // customer on the kitchen order.
  const order = receiveCourierOrder(service, restaurant, { customerName: 'Ece' })
  await nextPoll()
  moveOrder(service, restaurant, order, CourierOrderStatus.Preparing)
  await nextPoll()
  await nextPoll()
  expect([...announced.values()]).toEqual(kinds)
})

test.each([200, 502])(
  'a sale at the counter rings and leads to the cash desk, with a kitchen list answering %i',
  async status => {
    const { service, restaurant } = await openCounter()
    // With 502 the alarm can't learn of the sale from its list of kitchen orders, so the hub's
    // event has to be enough.
    if (status !== 200) service.next.answer(status, {}, '/pos/orders')
    // The sale has no table, and so `kitchenOrderRoute` picks the cash desk instead of the table
    // page.
    sendToKitchen(service, restaurant, { items: [new Fields({ name: 'Çay', quantity: 1, unitPrice: 20 })] })
    await cardsWait(1)
    press('Siparişe Git')
    expect(location.hash).toBe('#/cashier')
  },
)

test('a card closed by keyboard returns the focus to the field in which the user was typing', async () => {
  const { service, restaurant } = await openCounter()
  const field = document.body.appendChild(document.createElement('input'))
  onTestFinished(() => field.remove())
  field.focus()
  waiterOrders(service, restaurant, 'Salon 2')
  await cardsWait(1)
  const user = userEvent.setup()
  // Focus moves into the card by hand, as if the user had tabbed there. `act` lets React handle
  // the focus events before the keys follow.
  act(() => within(screen.getByRole('alertdialog')).getByRole('button', { name: 'Kapat' }).focus())
  // Enter presses the focused button, and the 5 follows at once. It reaches the field only if the
  // focus is back there by then.
  await user.keyboard('{Enter}5')
  expect([card(), field.value]).toEqual([null, '5'])
})

test('Tab leads to the next field while a card is shown, and from a button to the card', async () => {
  const { service, restaurant } = await openCounter()
  const form = document.body.appendChild(document.createElement('form'))
  onTestFinished(() => form.remove())
  // Two fields and a button, because Tab behaves differently from each: between fields it must not
  // be caught by the card, or a user who is filling in a form would land there.
  form.innerHTML = '<input><input><button type="button">Vazgeç</button>'
  const [name, phone] = form.querySelectorAll('input')
  name?.focus()
  waiterOrders(service, restaurant, 'Salon 2')
  await cardsWait(1)
  const user = userEvent.setup()
  // The first Tab goes from name to phone and the second from phone to the button. Only the third,
  // pressed on the button, enters the card.
  await user.keyboard('Ece{Tab}0532 000{Tab}')
  expect([name?.value, phone?.value, document.activeElement?.textContent]).toEqual(['Ece', '0532 000', 'Vazgeç'])
  await user.keyboard('{Tab}')
  expect(card()?.contains(document.activeElement)).toBe(true)
})

test('numbers in the place of texts are announced like texts', async () => {
  const { restaurant, nextPoll } = await openCounter()
  // `Object.assign` gets the numbers past the declared types, as an answer of the service could.
  // The label and value stand in neighbouring elements, hence `Sipariş No4711` without a space in
  // the text below.
  Object.assign(takeOrder(restaurant, 'Salon 2'), { documentNo: 4711, createdByUserId: 12 })
  await nextPoll()
  await cardsWait(1)
  expect(card()?.textContent).toContain('Sipariş No4711')
  Object.assign(courierOrders(restaurant).add({}), { orderNo: 815, customerName: 42 })
  await nextPoll()
  await cardsWait(2)
})

test('an order that this computer has sent itself rings nowhere', async () => {
  const { service, restaurant, nextPoll } = await openCounter()
  const own = takeOrder(restaurant, 'Salon 2')
  // The id is remembered before the order can arrive, and the desk checks it for events and lists
  // alike. So neither the push nor the poll below may ring.
  rememberKitchenSend(own.id)
  service.push('RestoAlert', { type: 'resto_order', orderId: own.id }, restaurant)
  await nextPoll()
  expect([card(), shownToasts(), useAlarm.getState().isRinging]).toEqual([null, [], false])
})

test('of desks that share an account, only the one that sends the order stays silent', async () => {
  const { service, restaurant, nextPoll } = await openCounter()
  // The creator is the account that is signed in at this desk too, so the id of the user alone
  // can't tell which desk sent the order.
  const order = { type: 'resto_order', tableName: 'Salon 2', createdByUserId: service.demo.people.owner.id }
  service.push('RestoAlert', { ...order, orderId: 'from-elsewhere' }, restaurant)
  await cardsWait(1)
  // With a send under way, an event that names this account is taken for its own order, even
  // though its id is not known yet. The first event came with no send under way and rang, so the
  // count stays at 1.
  beginKitchenSend()
  service.push('RestoAlert', { ...order, orderId: 'from-here' }, restaurant)
  await nextPoll()
  await cardsWait(1)
})

test('a call that another waiter answers stops ringing', async () => {
  const { service, restaurant, nextPoll } = await openCounter()
  const call = callWaiter(service, restaurant, 'Bahçe', 'Masa 4')
  await screen.findByText('Bahçe Masa 4 garson çağırdı')
  // A call has a toast and the alarm but no card, so the alarm is what shows here whether it is
  // still open.
  expect([card(), useAlarm.getState().isRinging]).toEqual([null, true])
  waiterCalls(restaurant).change(call.id, { status: WaiterCallStatus.Seen })
  await nextPoll()
  // The first list after a call may be older than the call, so only the second one ends the alarm.
  await nextPoll()
  await waitFor(() => expect(useAlarm.getState().isRinging).toBe(false))
})

test('after a closed order a waiter call goes on ringing', async () => {
  const { service, restaurant } = await openCounter()
  callWaiter(service, restaurant, 'Bahçe', 'Masa 4')
  orderFromTable(service, restaurant, { restoTableId: 'masa/9', zoneName: 'Salon', tableName: 'Masa 9' })
  await cardsWait(1)
  press('Kapat')
  // Closing the card ends the alarm for orders only. Each kind rings for itself, and the open call
  // keeps the sound on.
  expect([card(), useAlarm.getState().isRinging]).toEqual([null, true])
})

test('orders that arrive while the hub is away are announced when it comes back', async () => {
  const { restaurant } = await openCounter()
  const hub = TestConnection.current
  hub.becomes('Reconnecting')
  takeOrder(restaurant, 'Salon 2')
  // No poll is triggered here. The return of the connection itself has to fetch the list, since
  // events sent in the meantime are lost.
  hub.becomes('Connected')
  await cardsWait(1)
})

test('an order from the online shop rings once, whether the hub or its list brings it, and no older one does', async () => {
  // The service is made here rather than by `openCounter`, so that 60 orders are already waiting
  // when the counter opens. The first list only tells what is known, and none of them may ring.
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const order = (customerName?: string) =>
    shopperOrders(service, restaurant, shopLines(restaurant, { [DEMO_SHOP.soap]: 1 }), { customerName })
  const waiting = Array.from({ length: 60 }, () => order())
  const { nextPoll } = await openCounter('owner', service)
  order('Can Demir')
  await cardsWait(1)
  press('Kapat')

  const hub = TestConnection.current
  hub.becomes('Reconnecting')
  order('Ali Kaya')
  // Approved orders leave the waiting ones, so a list that holds just a part of them may now bring
  // older orders that it didn't show before. These must not pass for new, and only Ali Kaya may
  // ring.
  for (const { id } of waiting.slice(-5)) step(service, restaurant, id, 'approve')
  hub.becomes('Connected')
  await cardsWait(1)
  await nextPoll()
  await cardsWait(1)
  expect(card()?.textContent).toContain('Ali Kaya')
})

test('the orders of another branch are no news', async () => {
  const { restaurant, nextPoll } = await openCounter()
  takeOrder(restaurant, 'Çarşı 1')
  // The first list after the switch sets what is known for the new branch, so Çarşı 1 stays
  // silent. Çarşı 2 is absent from that list and present in the next, which makes it news.
  useAuthStore.setState({ activeBranchId: 'other' })
  await nextPoll()
  expect(card()).toBeNull()
  takeOrder(restaurant, 'Çarşı 2')
  await nextPoll()
  await cardsWait(1)
  expect(card()?.textContent).toContain('Çarşı 2')
})

test('a guest’s message is announced, but not while the chat is in sight', async () => {
  const { service, restaurant } = await openCounter()
  const release = registerMenuChatPanel()
  setVisibleMenuChatThread('chat-1')
  const message = { type: 'menu_chat', threadId: 'chat-1', customerName: 'Ece', preview: 'Merhaba' }
  service.push('RestoAlert', message, restaurant)
  expect(shownToasts()).toEqual([])
  // `chat-1` is still set as the visible thread, but without a registered panel nobody can see it.
  // The same message is therefore announced now.
  release()
  service.push('RestoAlert', message, restaurant)
  await screen.findByText('💬 Ece')
})

test('the next message of a chat takes the place of its former notice, which then opens the chat', async () => {
  const { service, restaurant } = await openCounter()
  const opened = vi.fn()
  onTestFinished(onOpenMenuChatThreadRequest(opened))
  const write = (threadId: string, preview: string) =>
    service.push('RestoAlert', { type: 'menu_chat', threadId, preview }, restaurant)
  write('chat-1', 'Merhaba')
  write('chat-2', 'Açık mısınız?')
  write('chat-1', 'Yer var mı?')
  // Three messages in two chats leave two toasts. The new text of chat-1 stands where its first
  // one was, ahead of chat-2.
  await waitFor(() =>
    expect(shownToasts()).toEqual([expect.stringContaining('Yer var mı?'), expect.stringContaining('Açık mısınız?')]),
  )
  fireEvent.click(screen.getByText('Yer var mı?'))
  expect([opened.mock.calls, shownToasts().length]).toEqual([[['chat-1']], 1])
})

test('orders and calls are silent for an employee who can do nothing about them, until their rights change', async () => {
  const { service, restaurant, nextPoll } = await openCounter('staff')
  // Changes the rights on the service and then loads them again, as the session would. The result
  // must be awaited before the next step relies on it.
  const grant = (module: string) => {
    service.demo.people.staff.moduleKeys = [module]
    return act(useAuthStore.getState().loadMyModules)
  }
  await grant('pos')
  // Silence proves nothing if the events have not arrived yet. A request to the service shows that
  // they did and led to a refresh.
  const asked = vi.spyOn(service, 'handle')
  waiterOrders(service, restaurant, 'Salon 2')
  callWaiter(service, restaurant, 'Bahçe', 'Masa 4')
  await waitFor(() => expect(asked).toHaveBeenCalled())
  takeOrder(restaurant, 'Salon 5')
  await nextPoll()
  expect([card(), shownToasts(), useAlarm.getState().isRinging]).toEqual([null, [], false])

  await grant('kitchen')
  // A count of 1 also shows that the orders for Salon 2 and Salon 5 are not announced late, now
  // that the rights allow it. The press leads to the kitchen, the page that this employee may
  // open.
  waiterOrders(service, restaurant, 'Salon 7')
  await cardsWait(1)
  expect(useAlarm.getState().isRinging).toBe(true)
  press('Siparişe Git')
  expect(location.hash).toBe('#/kitchen')
})

test('an employee gets only the alerts of their modules', async () => {
  const { service, restaurant } = await openCounter('staff')
  // The online order is sent first. If it were announced as well, the count would be 2 and its
  // card would be in front.
  service.push('RestoAlert', { type: 'online_order', orderId: 'online-1' }, restaurant)
  service.push('RestoAlert', { type: 'resto_order', orderId: 'order-1' }, restaurant)
  await cardsWait(1)
  expect(card()?.textContent).toContain('🍽 Yeni Sipariş')
})

test("a delivery order rings once and prints its receipt once, and another branch's prints nowhere", async () => {
  const printerPrint = vi.fn(async () => ({ success: true }))
  // The bridge has to be in place before the counter opens, so that a receipt can reach the mocked
  // printer.
  vi.stubGlobal('desktopBridge', { printerPrint })
  const { service, restaurant, nextPoll, remount } = await openCounter()
  const print = { orderNo: 'YS-1', total: 320, items: [{ name: 'Lahmacun', quantity: 4, unitPrice: 80, total: 320 }] }
  receiveCourierOrder(service, restaurant, { orderNo: 'YS-1', print })
  await nextPoll()
  await cardsWait(1)
  await waitFor(() => expect(printerPrint).toHaveBeenCalledTimes(1))

  // Added without an event, and the branch changes before a poll can bring it. The number of
  // prints must stay at 1 for as long as the other branch is active.
  courierOrders(restaurant).add({ orderNo: 'YS-2', print })
  useAuthStore.setState({ activeBranchId: 'other' })
  await nextPoll()
  await nextPoll()
  expect(printerPrint).toHaveBeenCalledTimes(1)
  await cardsWait(1)

  // A fresh mount starts with an empty card area and reads the lists anew. What they hold is not
  // news, and the receipt must not come out a second time.
  remount()
  await nextPoll()
  await nextPoll()
  expect([card(), printerPrint.mock.calls.length]).toEqual([null, 1])
})

test('lost kitchen tickets are listed for the next cashier too, but for no technician and in no other business', async () => {
  const { service, remount } = await openCounter()
  // Rendered apart from the counter, so that `remount` doesn't take the notices away with it.
  render(<Toasts />)
  const notice = () => screen.queryByText('Mutfak fişi çıkmadı')
  // The ticket is tied to the business that is signed in now. That decides below who gets to see
  // it.
  noteLostTicket({ tenantId: tenantAtWork(), name: 'PK-1', outcome: 'failed', printAgain: () => {} })
  await waitFor(() => expect(notice()).not.toBeNull())
  const signOut = async () => {
    act(useAuthStore.getState().logout)
    await waitFor(() => expect(notice()).toBeNull())
  }
  await signOut()
  await signInToDemo({ service, person: 'salonOwner' })
  act(showLostTickets)
  expect(notice()).toBeNull()
  await signOut()
  await signInToDemo({ service, person: 'technician' })
  remount()
  // This button shows that the alert centre is up for the technician. Without the wait, the
  // missing notice could just mean that nothing was rendered yet.
  await screen.findByRole('button', { name: 'Resto uyarı seslerini kapat' })
  expect(notice()).toBeNull()
  await signOut()
  await signInToDemo({ service, person: 'staff' })
  remount()
  // Finding the button proves that the notice has come back for the cashier, after two other
  // people had signed in without seeing it.
  await userEvent.click(await screen.findByRole('button', { name: 'Uyarıyı kapat' }))
  expect(notice()).toBeNull()
})
