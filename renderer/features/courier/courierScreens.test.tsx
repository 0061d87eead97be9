import { QueryClientProvider, type UseQueryResult } from '@tanstack/react-query'
import { act, render, renderHook, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'react-hot-toast'
import { MemoryRouter } from 'react-router'
import { expect, onTestFinished, test, vi } from 'vitest'
import * as packagePapers from '@/print/packagePapers'
import { type CourierOrder, courierOrdersApi } from '@/services/api/courierOrders'
import { moduleSettingsQuery } from '@/services/api/modules'
import { CourierOrderStatus, CourierStatus } from '@/services/enums/courier'
import { useOfflineStatus } from '@/services/offline/status'
import { createQueryClient } from '@/services/queryCache'
import { useAuthStore } from '@/services/session'
import { refreshSubjects } from '@/services/subjects'
import { openSession, signIn } from '@/shell/auth/signIn'
import { LOST_ANSWER, openScreen, recordRequests, seeChangedFigures, showScreen, signInToDemo } from '@/testScreen'
import { untilAnswered } from '@/ui/tries'
import { couriers, courierVehicles } from '../../../stand-ins/service/features/courier/couriers'
import { addOrder, courierOrders, moveOrder } from '../../../stand-ins/service/features/courier/orderProgress'
import { createService } from '../../../stand-ins/service/service'
import { ConnectionLost } from '../../../stand-ins/service/switches'
import { clientOf } from '../../../stand-ins/service/testClient'
import { BOARD_COLUMNS, shownColumn } from './board/boardRules'
import { useBoardMoves } from './board/useBoardMoves'
import { contentLines } from './order/contents'
import { ContentLines } from './order/OrderContents'
import { PackageBoard } from './PackageBoard'

/**
 * Renders the board by itself, so callers have to sign in first. The toaster is included because
 * notices would otherwise not appear in the document. Each call gets a fresh query client unless
 * the caller passes one that it has filled.
 */
function showBoard(client = createQueryClient()) {
  render(
    <QueryClientProvider client={client}>
      <MemoryRouter>
        <PackageBoard />
      </MemoryRouter>
      <Toaster />
    </QueryClientProvider>,
  )
  return userEvent.setup()
}

test('an order whose answer got lost is written down once, and its courier found by any spelling', async () => {
  const { user, service } = await openScreen('/courier/orders')
  const { restaurant } = service.demo
  // A function, because the orders have to be read anew at each check.
  const made = () => courierOrders(restaurant).all.filter(({ customerName }) => customerName === 'Nalan')
  await user.click(await screen.findByRole('button', { name: 'Yeni Sipariş' }))
  await user.type(await screen.findByLabelText(/^Müşteri Adı/), 'Nalan')
  const send = () => user.click(screen.getByRole('button', { name: 'Sipariş Oluştur' }))
  await send()
  await screen.findByText('Toplam 0,00 ₺. Sipariş yine de oluşturulsun mu?')
  // Declining must lead back to the form with its input intact: the name isn't typed again, yet
  // the stored order is looked up by it.
  await user.click(within(screen.getByRole('alertdialog')).getByRole('button', { name: 'Vazgeç' }))
  // The decimal comma has to be understood: '35,5' is stored as 35.5.
  await user.type(screen.getByLabelText(/^Teslimat Ücreti/), '35,5')
  await user.type(screen.getByLabelText(/^Toplam Tutar/), '420')
  // The order reaches the service, but the answer doesn't reach the screen. The form must stay
  // open with the error, so that the same order can be sent again.
  service.next.drop('/courier/orders')
  await send()
  await within(screen.getByRole('dialog')).findByRole('alert')
  await send()
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // The list must have exactly one entry. If the second press had been taken as a new order, there
  // would be two.
  expect(made()).toMatchObject([{ deliveryFee: 35.5, totalAmount: 420 }])

  const row = (await screen.findByText('Nalan')).closest('tr')
  await user.click(within(row ?? document.body).getByRole('button', { name: 'Kurye Ata' }))
  await user.click(await screen.findByRole('button', { name: /^Kurye Seçin|Kurye ara/ }))
  // The lower-case text has to find a courier, as Enter picks the match. Without one, the
  // assignment at the end would never come about.
  await user.type(screen.getByRole('combobox', { name: 'Ara' }), 'ismail{Enter}')
  // Looked up within the dialog, since the button in the table row has the same name.
  await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Kurye Ata' }))
  await waitFor(() => expect(made()[0]?.assignedCourierId).toBeTruthy())
})

test('an order that was delivered since its page was read is not taken back, and steps in a row need no second press', async () => {
  const service = createService({ log: () => {} })
  const order = addOrder(service.demo.restaurant, { customerName: 'Nil Arca', totalAmount: 240 })
  const { user } = await openScreen(`/courier/orders/${order.id}`, { service })
  const step = async (name: RegExp) => {
    await user.click(await screen.findByRole('button', { name: 'Durum Değiştir' }))
    const item = await screen.findByRole('menuitem', { name })
    // A click on a disabled item would do nothing, and the test would then wait in vain for the
    // new status.
    await waitFor(() => expect(item).toHaveProperty('disabled', false))
    await user.click(item)
  }
  // The page must have read the order as pending before the record changes. Otherwise it would
  // know of the delivery, and the first step would be a deliberate one.
  await screen.findByRole('button', { name: 'Durum Değiştir' })
  order.status = CourierOrderStatus.Delivered
  await step(/^Yolda/)
  await seeChangedFigures()
  expect(order.status).toBe(CourierOrderStatus.Delivered)
  // The same kind of step back is allowed now, because the user has seen that the order is
  // delivered. What counts is the status on the screen at the press, not the direction of the
  // step.
  await step(/^Hazırlanıyor/)
  await waitFor(() => expect(order.status).toBe(CourierOrderStatus.Preparing))
  // The lookahead keeps 'Hazırlanıyor' from matching, which begins with the same letters. This
  // step follows the previous one directly, so the page must already work from the status that its
  // own change produced.
  await step(/^Hazır(?!l)/)
  await waitFor(() => expect(order.status).toBe(CourierOrderStatus.ReadyForPickup))
})

test('the kitchen gets the ticket of a package order though the line drops at the press and then stalls', async () => {
  // The spy lets the real function run and just records its calls. It is restored even if the test
  // fails, so that later tests aren't affected.
  const printing = vi.spyOn(packagePapers, 'printPackageTicket')
  onTestFinished(() => printing.mockRestore())
  const service = createService({ log: () => {} })
  const order = addOrder(service.demo.restaurant, { customerName: 'Nil Arca', totalAmount: 240 })
  const { user } = await openScreen(`/courier/orders/${order.id}`, { service })
  await user.click(await screen.findByRole('button', { name: 'Durum Değiştir' }))
  const { handle } = service
  service.handle = request => {
    // From the moment the order has its kitchen document, reading the order stalls. The address of
    // a status change ends in '/status' and isn't caught here. So the ticket must not depend on a
    // reading that follows.
    if (order.kitchenDocumentId && request.url.endsWith(order.id)) service.next.hold()
    // The original is called with the service as `this`, which it would lose as a plain function.
    return handle.call(service, request)
  }
  service.next.drop(`/courier/orders/${order.id}/status`)
  await user.click(await screen.findByRole('menuitem', { name: /^Hazırlanıyor/ }))
  await waitFor(() => expect(printing.mock.lastCall?.[0]).toMatchObject({ orderId: order.id }))
  // Since the change did arrive, the user must not be told that the server couldn't be reached.
  expect(screen.queryByText(/^Sunucuya ulaşılamadı/)).toBeNull()
})

test('the kitchen gets the ticket of a package order though the answer to the press never comes', async () => {
  const service = await signInToDemo()
  const { id } = addOrder(service.demo.restaurant, { customerName: 'Nil Arca', totalAmount: 240 })
  // Signing in comes first, on the real clock. Only these three are replaced; other timers keep
  // running normally.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  onTestFinished(() => void vi.useRealTimers())
  service.next.hold(`/courier/orders/${id}/send-to-kitchen`)
  // Each try sends the same key, so that a repeated request can be recognised as the same action
  // and not as a second ticket.
  const answer = untilAnswered(sender => courierOrdersApi.sendOrderToKitchen(id, 'key', sender))
  // Forty seconds pass in steps of one, so that a timer set during one step can still run in a
  // later one.
  for (let second = 0; second < 40; second++) await vi.advanceTimersByTimeAsync(1000)
  expect(await answer).toHaveProperty('print.orderId', id)
})

test('an order whose answer gets lost is never sent again as the user who signs in next', async () => {
  const service = await signInToDemo()
  const { id } = addOrder(service.demo.restaurant, { customerName: 'Nil Arca', totalAmount: 240 })
  // Notes the credentials of each request to the kitchen. Other addresses give false.
  const senders = recordRequests(
    service,
    ({ url, headers }) => url.endsWith('/send-to-kitchen') && headers.get('Authorization'),
  )
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  onTestFinished(() => void vi.useRealTimers())
  service.next.drop(`/courier/orders/${id}/send-to-kitchen`)
  // The token is kept before signing out, as the store holds another one afterwards.
  const { token, logout } = useAuthStore.getState()
  // The failure is turned into a value at once. It may come while the test is busy signing in, and
  // would then count as an unhandled rejection.
  const answer = untilAnswered(sender => courierOrdersApi.sendOrderToKitchen(id, 'key', sender)).catch(error => error)
  // The first request must be on its way before the user changes, or there would be no try to
  // repeat across the two sessions.
  await vi.waitFor(() => expect(senders).toHaveLength(1))
  logout()
  const { email, password } = service.demo.people.staff
  openSession(await signIn(email, password))
  for (let second = 0; second < 15; second++) await vi.advanceTimersByTimeAsync(1000)
  expect(await answer).toHaveProperty('code', 'ERR_NETWORK')
  // Four tries in all, each under the first user's token. A single one with the new user's token
  // would book the action under the wrong name.
  expect(senders).toEqual(Array(4).fill(`Bearer ${token}`))
})

test('the kitchen’s progress doesn’t hold an assignment back, but a colleague’s assignment does', async () => {
  const service = createService({ log: () => {} })
  const order = addOrder(service.demo.restaurant, { customerName: 'Nil Arca', totalAmount: 240 })
  const [first, second, third] = couriers(service.demo.restaurant).all
  // The two that will be chosen are made online and free for the dialog. The third is the
  // colleague's choice and is never picked on the screen.
  for (const courier of [first, second]) Object.assign(courier ?? {}, { isOnline: true, currentOrderId: null })
  const { user } = await openScreen(`/courier/orders/${order.id}`, { service })
  const assign = async (courier: typeof first, meanwhile: Partial<typeof order>) => {
    await user.click(await screen.findByRole('button', { name: 'Kurye Ata' }))
    await user.click(await screen.findByRole('radio', { name: new RegExp(courier?.firstName ?? '') }))
    // The change falls between choosing and confirming, so the dialog decides on the basis of an
    // order that is no longer current.
    Object.assign(order, meanwhile)
    await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Kurye Ata' }))
  }
  // The status moves from pending to preparing, but the courier is as the dialog showed. Nobody's
  // choice is overwritten, so the assignment goes through.
  await assign(first, { status: CourierOrderStatus.Preparing })
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(order.assignedCourierId).toBe(first?.id)
  // Here the courier itself has changed from the first to the third. Confirming the second would
  // silently undo that.
  await assign(second, { assignedCourierId: third?.id })
  await seeChangedFigures()
  expect(order.assignedCourierId).toBe(third?.id)
})

test('an order that a colleague has assigned since the list was read is not given to another courier', async () => {
  const service = createService({ log: () => {} })
  const order = addOrder(service.demo.restaurant, { customerName: 'Nil Arca', totalAmount: 240 })
  const [first, second] = couriers(service.demo.restaurant).all
  const { user } = await openScreen('/courier/orders', { service })
  const row = (await screen.findByText('Nil Arca')).closest('tr')
  await user.click(within(row ?? document.body).getByRole('button', { name: 'Kurye Ata' }))
  await user.click(await screen.findByRole('button', { name: /^Kurye Seçin/ }))
  await user.type(screen.getByRole('combobox', { name: 'Ara' }), `${first?.firstName}{Enter}`)
  // Set after the choice and before the confirmation, while the list still shows the order without
  // a courier.
  order.assignedCourierId = second?.id ?? null
  await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Kurye Ata' }))
  await seeChangedFigures()
  // The dialog stays open and names the courier who has been assigned meanwhile, so the user can
  // decide again with that knowledge.
  await screen.findByText(`Mevcut kurye: ${second?.firstName} ${second?.lastName}`)
  expect(order.assignedCourierId).toBe(second?.id)
})

test.each([
  ['Kurye Ata', 'radio', 'Kurye Ata', 'assign-courier'],
  ['Durum Değiştir', 'menuitem', 'Onayla', 'status'],
])('when an order has ended meanwhile, "%s" closes with the reason', async (open, choice, confirm, path) => {
  const service = createService({ log: () => {} })
  const order = addOrder(service.demo.restaurant, { customerName: 'Nil Arca', totalAmount: 240 })
  const { user } = await openScreen(`/courier/orders/${order.id}`, { service })
  await user.click(await screen.findByRole('button', { name: open }))
  // The last entry is taken. In the status menu it is one that asks for confirmation, which the
  // steps below need.
  await user.click((await screen.findAllByRole(choice)).at(-1) ?? document.body)
  // The refusal is put in place of the real answer, for this one address. The record itself
  // doesn't change, so the dialog can learn of the conflict from the error code alone.
  service.next.answer(409, { errorCode: 'ORDER_STATE_CHANGED' }, `/courier/orders/${order.id}/${path}`)
  await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: confirm }))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  await screen.findByText(/^Sipariş başka bir işlemle değişti/)
})

test.each([
  ['list', 'İptal', 'Onayla'],
  ['page', 'İptal Et', 'İptal Et'],
])('an order that leaves for the customer while its %s asks is not cancelled unseen', async (from, open, confirm) => {
  const service = await signInToDemo()
  const order = addOrder(service.demo.restaurant, { customerName: 'Nil Arca', totalAmount: 240 })
  const client = createQueryClient()
  const user = showScreen(`/courier/orders${from === 'page' ? `/${order.id}` : ''}`, client)
  // On the order's own page the name may stand outside a table; the search for the button then
  // covers the whole document.
  const row = (await screen.findByText('Nil Arca')).closest('tr')
  await user.click(within(row ?? document.body).getByRole('button', { name: open }))
  moveOrder(service, service.demo.restaurant, order, CourierOrderStatus.OnTheWay)
  // The screen reads its data again while the question is still open, so it already knows the new
  // status. A comparison with the latest data would find no conflict; the state at the time of the
  // question has to count.
  await act(() => refreshSubjects(client, ['couriers']))
  const question = screen.getByRole(from === 'page' ? 'dialog' : 'alertdialog')
  await user.click(within(question).getByRole('button', { name: confirm }))
  await screen.findByText(/^Sipariş başka bir işlemle değişti/)
  expect(order.status).toBe(CourierOrderStatus.OnTheWay)
})

test('a courier’s status is corrected at once, but nobody is let in whom a colleague has suspended', async () => {
  const { user, service } = await openScreen('/courier/couriers')
  const courier = couriers(service.demo.restaurant).getBy({ status: CourierStatus.AwaitingApproval })
  const status = await screen.findByLabelText(`${courier.firstName} ${courier.lastName} durumu`)
  // The list doesn't arrive again.
  const { handle } = service
  // From here on the list is never answered. The second change can succeed only if the screen has
  // taken over the new status from the first one without it.
  service.handle = request =>
    request.url.endsWith('/couriers') ? new Promise(() => {}) : handle.call(service, request)
  for (const [name, chosen] of [
    ['İzinli', CourierStatus.OnLeave] as const,
    ['Pasif', CourierStatus.Passive] as const,
  ]) {
    await user.selectOptions(status, name)
    await waitFor(() => expect(courier.status).toBe(chosen))
    // The field must be usable again before the next choice, as a disabled one would ignore it.
    await waitFor(() => expect(status).toHaveProperty('disabled', false))
  }
  // The screen still shows 'Pasif'. Activating from there would lift a suspension that the user
  // hasn't seen.
  courier.status = CourierStatus.Suspended
  await user.selectOptions(status, 'Aktif')
  await screen.findByText(/^Kayıt bu arada değişti/)
  expect(courier.status).toBe(CourierStatus.Suspended)
})

test('an ordering setting that is put back after a lost answer is stored again', async () => {
  const service = createService({ log: () => {} })
  const { handle } = service
  let isAway = false
  service.handle = async request => {
    // While the server is away, reading fails as well as writing, so the screen can't find out
    // what was stored.
    if (isAway && request.url.endsWith('/settings/menu-ordering')) return Response.json({}, { status: 503 })
    // The write is carried out first and the connection breaks afterwards. So the setting is
    // stored although the screen sees a failure.
    const answer = await handle.call(service, request)
    if (request.method !== 'PUT') return answer
    isAway = true
    throw new ConnectionLost()
  }
  const { user, settled } = await openScreen('/courier/settings?tab=ordering', { service })
  const pickup = await screen.findByRole('checkbox', { name: /^Gel-Al/ })
  const isOffered = pickup.matches(':checked')
  await user.click(pickup)
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText(LOST_ANSWER)
  // The form now equals what was first read, while the server holds the opposite. A save that
  // skips unchanged values would leave the wrong setting in place.
  await user.click(pickup)
  // After the lost answer the screen reads its settings again, and the server is still away.
  await settled()
  isAway = false
  service.handle = handle
  await user.click(screen.getByRole('button', { name: 'Kaydet' }))
  await screen.findByText('Sipariş alma ayarları kaydedildi.')
  // Read back from the service and not from the screen, since the notice of success alone doesn't
  // prove what was stored.
  const { data } = await clientOf(service, service.demo.people.owner).get('/settings/menu-ordering')
  expect(data.pickupEnabled).toBe(isOffered)
})

// In the first case the next step would set a delivered order to under way. In the second the user
// would confirm 240 while the order now costs 300, and a delivery books the payment.
test.each([
  ['takes no delivered order back', CourierOrderStatus.Preparing, { status: CourierOrderStatus.Delivered }],
  ['delivers no order for another amount', CourierOrderStatus.OnTheWay, { totalAmount: 300 }],
])('a board that is behind %s', async (_, shown, meanwhile) => {
  const service = await signInToDemo()
  const order = addOrder(service.demo.restaurant, { customerName: 'Nil Arca', totalAmount: 240 })
  // Done before the board is shown, so that the card starts in the column that the case needs.
  moveOrder(service, service.demo.restaurant, order, shown)
  const user = showBoard()
  const card = (await screen.findByText('Nil Arca')).closest('li')
  Object.assign(order, meanwhile)
  await user.click(within(card ?? document.body).getByRole('button', { name: /^İlerlet/ }))
  // Just the move into the last column asks first, so the question may be missing. It is queried
  // without waiting for that reason.
  const yes = screen.queryByRole('button', { name: 'Evet' })
  if (yes) await user.click(yes)
  await screen.findByText(/^Sipariş başka bir işlemle değişti/)
  // The later keys win: the first case expects the delivered status, the second the shown status
  // together with the new amount of 300.
  expect(order).toMatchObject({ status: shown, ...meanwhile })
})

test('settings that could not be read are neither shown nor overwritten', async () => {
  const service = createService({ log: () => {} })
  // Only the first reading fails. A form filled with defaults would look like real settings, and
  // saving it would overwrite the stored ones; hence no save button until the retry has worked.
  service.next.answer(500, {}, '/courier/delivery-settings')
  const { user } = await openScreen('/courier/settings?tab=delivery', { service })
  const retry = await screen.findByRole('button', { name: 'Tekrar Dene' })
  expect(screen.queryByRole('button', { name: 'Kaydet' })).toBeNull()
  await user.click(retry)
  expect(await screen.findByLabelText(/^Kurye Arama Yarıçapı/)).toHaveProperty('value', '5')
})

test("a vehicle's form starts from what a colleague has stored since the list was read", async () => {
  const { user, service } = await openScreen('/courier/vehicles')
  const edit = await screen.findByRole('button', { name: '34 KRY 101: Duzenle' })
  // Changed after the list is on the screen, so the colour must come from a new reading when the
  // form opens.
  courierVehicles(service.demo.restaurant).getBy({ plate: '34 KRY 101' }).color = 'Turuncu'
  await user.click(edit)
  expect(await screen.findByLabelText('Renk')).toHaveProperty('value', 'Turuncu')
})

test('order contents show the quantity of each product, and of each option within a menu', () => {
  const line = (type: string, name: string, quantity: number) => ({ type, name, quantity, level: 1 })
  // The product shows its quantity even if it is 1, and the option shows its 2. The extra with 1
  // has none, nor has the removed item, although it is sent with 2.
  const items = [line('product', 'Menü', 1), line('option', 'Ayran', 2), line('extra', 'Biber', 1)]
  render(<ContentLines lines={contentLines([...items, line('removed', 'Soğan', 2)])} />)
  const texts = screen.getAllByRole('listitem').map(item => item.textContent)
  expect(texts).toEqual(['1 × Menü', '• 2 × Ayran', '+ Biber', '− Soğan'])
})

test('a moved card stays in its new column until the lists are fetched again', () => {
  const order = { id: '1', status: CourierOrderStatus.Pending }
  const list = (details: object = {}) =>
    ({ data: [order], dataUpdatedAt: 1, errorUpdatedAt: 0, ...details }) as UseQueryResult<CourierOrder[]>
  // Only the active list changes between renderings. The delivered one stays old, which doesn't
  // matter here: it is waited for only when a card moves to the last column.
  const { result, rerender } = renderHook(active => useBoardMoves('all', active, list({ data: [] })), {
    initialProps: list(),
  })
  act(() => result.current.begin(order, BOARD_COLUMNS[1]))
  act(() => result.current.finish('1', true))
  // A failed fetch changes the time of the error but not that of the data, which stays at 1 and so
  // before the answer. The move must stay.
  rerender(list({ errorUpdatedAt: Date.now() + 1 }))
  expect(shownColumn(order, result.current.moves)?.key).toBe('preparing')
  rerender(list({ dataUpdatedAt: Date.now() + 1 }))
  // The new list is younger than the answer and still says pending. From now on it counts, and the
  // card goes back to the first column.
  expect(shownColumn(order, result.current.moves)?.key).toBe('new')
})

test('a board that opens in an outage shows one notice, which also names what still works', async () => {
  const service = await signInToDemo()
  const client = createQueryClient()
  // Loaded into the cache while the server still answers. The board can't read the modules during
  // the outage, and the notice names one of them.
  await client.fetchQuery(moduleSettingsQuery())
  service.next.online = false
  useOfflineStatus.setState({ online: false })
  // The store is shared by the tests of this file, so it has to be set back even after a failure.
  onTestFinished(() => useOfflineStatus.setState({ online: true }))
  showBoard(client)
  await screen.findByText(/^Sunucuya ulaşılamıyor\. Yeni siparişi “Masa Sipariş”te/)
  // No alert and exactly one status message: the failed queries must not each add a notice of
  // their own.
  expect([screen.queryAllByRole('alert'), screen.getAllByRole('status')]).toMatchObject([[], { length: 1 }])
})
