import { act, fireEvent, renderHook, screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { CourierOrderStatus } from '@/services/enums/courier'
import { LOST_ANSWER, openScreen, recordRequests, seeChangedFigures } from '@/testScreen'
import { toLocalIsoDate } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import { couriers } from '../../../stand-ins/service/features/courier/couriers'
import { addOrder, moveOrder } from '../../../stand-ins/service/features/courier/orderProgress'
import { courierPayments } from '../../../stand-ins/service/features/courierFinance/payouts'
import { courierConnections } from '../../../stand-ins/service/features/menu/platformMenus'
import { createService } from '../../../stand-ins/service/service'
import { useTypedValue } from './customers/useTypedValue'

const button = (name: string | RegExp) => screen.findByRole('button', { name })

test.each([
  ['/courier/accounting', undefined, 'Iadeler'],
  ['/courier/accounting', 'Islemler', 'Yağmurluk ve eldiven'],
  ['/courier/accounting', 'Kurye Odemeleri', 'Sinem Kurt'],
  ['/courier/accounting', 'Maliyet Karsilastirma', 'Kadro Kuryeler'],
  ['/courier/payments', undefined, 'Sinem Kurt'],
  ['/courier/reports', undefined, 'Teslimat Sayisi'],
  ['/courier/integrations', undefined, 'Getir Kadıköy'],
  ['/courier/integrations', 'Sipariş & Finansal Kırılım', 'Getir Müşterisi'],
  ['/courier/integrations', 'Gün Sonu (Mutabakat)', 'Genel Toplam'],
  ['/courier/platform-ledger', undefined, 'Getir Kadıköy'],
  ['/courier/zone-performance', undefined, 'Genel toplam'],
  ['/courier/customers', undefined, 'Burcu Aksoy'],
])('if a request fails, %s %s shows no empty report or zero, but a retry button', async (path, tab, content) => {
  const service = createService({ log: () => {} })
  const { handle } = service
  service.handle = async request =>
    /\/api\/courier\//.test(request.url) ? new Response('{}', { status: 503 }) : handle.call(service, request)
  const { user } = await openScreen(path, { service })
  if (tab) await user.click(await screen.findByRole('tab', { name: tab }))
  const retries = { name: /^Tekrar dene$/i }
  await screen.findAllByRole('button', retries)
  expect(screen.queryByText(/^Henüz|bulunamad|^0,00|^0$|Bu aralıkta|Bu dönemde/)).toBeNull()
  service.handle = handle
  await waitFor(async () => {
    for (const retry of screen.queryAllByRole('button', retries)) await user.click(retry)
    expect(screen.queryAllByText(content, { exact: false })).not.toEqual([])
  })
})

/** A demo service in which İsmail has earned 800 lira today, and Ali 500. */
function withEarnings() {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  for (const [firstName, courierFee] of Object.entries({ İsmail: 800, Ali: 500 })) {
    const assignedCourierId = couriers(restaurant).getBy({ firstName }).id
    const order = addOrder(restaurant, { assignedCourierId, courierFee, totalAmount: 900 })
    moveOrder(service, restaurant, order, CourierOrderStatus.Delivered)
  }
  return service
}

test('each courier is paid the earnings of the chosen days, and only once', async () => {
  const { user, service } = await openScreen('/courier/payments', { service: withEarnings() })
  const { restaurant } = service.demo
  const before = courierPayments(restaurant).all.length
  await user.click(await button('Ödeme Oluştur'))
  const dialog = within(await screen.findByRole('dialog'))
  const choose = async (name: string) => {
    await user.click(dialog.getByRole('button', { name: /^Kurye/ }))
    await user.type(await screen.findByRole('combobox', { name: 'Ara' }), `${name}{Enter}`)
  }
  const today = toLocalIsoDate(new Date())
  const amount = () => dialog.getByLabelText(/^Tutar \(TL\)/)
  const setDay = (label: RegExp, day: string) => {
    fireEvent.change(dialog.getByLabelText(label), { target: { value: day } })
    fireEvent.blur(dialog.getByLabelText(label))
  }
  await choose('İsmail')
  setDay(/^Dönem Başlangıç/, today)
  setDay(/^Dönem Bitiş/, today)
  await waitFor(() => expect(amount()).toHaveProperty('value', '800'))
  await user.clear(amount())
  await user.type(amount(), '600')
  await choose('Ali')
  await waitFor(() => expect(amount()).toHaveProperty('value', '500'))

  // Until the preview of a new period arrives, the amount of the previous period can't be paid.
  const arrive = service.next.hold('/courier/payments/preview')
  setDay(/^Dönem Başlangıç/, '2026-01-01')
  expect(dialog.getByRole('button', { name: 'Oluştur' })).toHaveProperty('disabled', true)
  arrive()
  await waitFor(() => expect(dialog.getByRole('button', { name: 'Oluştur' })).toHaveProperty('disabled', false))

  service.next.drop('/courier/payments')
  await user.click(dialog.getByRole('button', { name: 'Oluştur' }))
  await dialog.findByRole('alert')
  // The first request was carried out, so the courier's earnings are lower now. The retry is the same payment all the
  // same.
  await user.click(dialog.getByRole('button', { name: 'Oluştur' }))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(courierPayments(restaurant).all.length).toBe(before + 1)
})

test('a platform gets its own secret only, and one connection however often it is sent', async () => {
  const { user, service } = await openScreen('/courier/integrations')
  const connections = () => courierConnections(service.demo.restaurant).all
  const before = connections().length
  await user.click(await button('Yeni Bağlantı'))
  const seller = await screen.findByLabelText(/^Satıcı ID/)
  const dialog = within(screen.getByRole('dialog', { name: 'Yeni Kurye Entegrasyonu' }))
  await user.type(seller, '42')
  await user.type(dialog.getByLabelText(/^API Anahtarı/), 'gizli')
  await user.selectOptions(dialog.getByLabelText('Platform'), 'Migros Yemek')
  expect(dialog.getByLabelText(/^API Anahtarı/)).toHaveProperty('value', '')
  await user.type(dialog.getByLabelText(/^Mağaza No/), '7')
  await user.type(dialog.getByLabelText(/^API Anahtarı/), 'migros')
  await user.click(dialog.getByRole('button', { name: 'Oluştur' }))
  await dialog.findByText('Bağlantı adı zorunludur')
  await user.type(dialog.getByLabelText(/^Bağlantı Adı/), 'Sahil')
  service.next.drop('/courier/integrations/connections')
  await user.click(dialog.getByRole('button', { name: 'Oluştur' }))
  await dialog.findByRole('alert')
  await user.click(dialog.getByRole('button', { name: 'Oluştur' }))
  const address = await screen.findByRole('dialog', { name: 'Webhook Adresi' })
  const connection = connections().at(-1)
  expect(connections().length).toBe(before + 1)
  expect(connection?.credentials).toEqual({ storeId: '7', apiKey: 'migros' })
  expect(address.textContent).toContain(connection?.webhookKey)
  await user.click(within(address).getByRole('button', { name: 'Tamam' }))
  const everything = document.body.innerHTML + JSON.stringify({ ...localStorage, ...sessionStorage })
  expect(everything).not.toContain(connection?.webhookKey)
})

test("a platform's address that a colleague has just renewed isn't renewed unseen, a lost new one is shown, and no changed account deleted", async () => {
  const { user, service } = await openScreen('/courier/integrations')
  const connection = courierConnections(service.demo.restaurant).getBy({ id: 'trendyol' })
  const [renew] = await screen.findAllByRole('button', { name: 'Yeni Adres Üret' })
  if (renew) await user.click(renew)
  connection.webhookKey = 'meslektasin-yeni-anahtari'
  await user.click(await button('Devam Et'))
  await seeChangedFigures()
  expect(connection.webhookKey).toBe('meslektasin-yeni-anahtari')

  service.next.drop(`/courier/integrations/connections/${connection.id}/webhook/rotate`)
  await user.click(await button('Devam Et'))
  await screen.findByText(LOST_ANSWER)
  const renewed = connection.webhookKey
  await user.click(await button('Devam Et'))
  const address = await screen.findByRole('dialog', { name: 'Webhook Adresi' })
  expect(address.textContent).toContain(renewed)
  await user.click(within(address).getByRole('button', { name: 'Tamam' }))

  const [remove] = await screen.findAllByRole('button', { name: 'Sil' })
  if (remove) await user.click(remove)
  connection.displayName = 'Yeni hesap'
  await user.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Sil' }))
  await seeChangedFigures()
  expect(courierConnections(service.demo.restaurant).all).toContain(connection)
})

test('a word typed into the search is one request, and finds its customer', async () => {
  const service = createService({ log: () => {} })
  const searches = recordRequests(
    service,
    ({ url }) => url.includes('/courier/reports/customers?') && new URL(url).searchParams.get('search'),
  )
  const { user } = await openScreen('/courier/customers?period=365d', { service })
  await button(/^Burcu Aksoy/)
  const before = searches.length
  await user.type(screen.getByLabelText('İsim veya telefon ile ara'), 'kerem ')
  await waitFor(() => expect(screen.queryByRole('button', { name: /^Burcu Aksoy/ })).toBeNull())
  await button(/^Kerem Uslu/)
  expect(searches.slice(before)).toEqual(['kerem'])
})

test('letters typed before the address follows stay, and an address from outside replaces them', () => {
  const field = renderHook(address => useTypedValue(address, Object.is, () => {}), { initialProps: '' })
  const { type, send } = field.result.current
  act(() => type('ke'))
  act(() => send('ke'))
  act(() => type('ker'))
  field.rerender('ke')
  expect(field.result.current.text).toBe('ker')
  field.rerender('')
  expect(field.result.current.text).toBe('')
})

test('in the accounts, the fuel allowance leaves the amount alone, and another courier begins anew', async () => {
  const { user } = await openScreen('/courier/accounting', { service: withEarnings() })
  await user.click(await screen.findByRole('tab', { name: 'Kurye Odemeleri' }))
  await user.click(await button('Odeme Olustur'))
  const dialog = within(await screen.findByRole('dialog'))
  const choose = async (name: string) => {
    const option = await dialog.findByRole('option', { name: new RegExp(name) })
    await user.selectOptions(dialog.getByLabelText(/^Kurye/), option)
  }
  await choose('İsmail')
  const earned = await dialog.findByLabelText(/^Odeme Tutari/)
  const before = earned.getAttribute('value')
  await user.type(dialog.getByLabelText('Yakit Destegi (TL)'), '50')
  expect(earned.getAttribute('value')).toBe(before)
  await dialog.findByText(/TL odenecek, 50,00 TL bakiye kalacak$/)
  await choose('Ali')
  await dialog.findByRole('button', { name: /^Odeme Olustur \(\S+ TL\)$/ })
  expect(dialog.queryByText(/bakiye kalacak/)).toBeNull()
})

/** Opens the field for a part of the first payment. */
async function openPart() {
  const { user, service } = await openScreen('/courier/accounting')
  const paid = () => sumMoney(courierPayments(service.demo.restaurant).all.map(({ paidAmount }) => paidAmount))
  const before = paid()
  await user.click(await screen.findByRole('tab', { name: 'Kurye Odemeleri' }))
  const [open] = await screen.findAllByRole('button', { name: 'Kismi Ode' })
  if (open) await user.click(open)
  return { user, service, paid, before }
}

test('a part of a payment is typed once, though it was refused, and Enter pays nothing', async () => {
  const { user, service, paid, before } = await openPart()
  await user.type(screen.getByLabelText('Odenecek tutar'), '5{Enter}')
  service.next.answer(409, { error: 'Kasa kapalı' }, '/courier/payments/')
  await user.click(await button('Ode'))
  await screen.findByText('Kasa kapalı')
  expect(paid()).toBe(before)
  await user.click(await button('Ode'))
  await waitFor(() => expect(screen.queryByLabelText('Odenecek tutar')).toBeNull())
  expect(paid()).toBe(before + 5)
})

test('a part that is corrected after a lost answer isn’t paid in addition unasked', async () => {
  const { user, service, paid, before } = await openPart()
  const part = screen.getByLabelText('Odenecek tutar')
  const most = part.getAttribute('placeholder')
  await user.type(part, '5')
  service.next.drop('/courier/payments/')
  await user.click(await button('Ode'))
  await waitFor(() => expect(part.getAttribute('placeholder')).not.toBe(most))
  await user.type(part, '0')
  await user.click(await button('Ode'))
  await screen.findByText(/^Önceki işlem kaydedilmiş olabilir/)
  expect(paid()).toBe(before + 5)
})
