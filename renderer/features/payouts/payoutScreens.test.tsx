import { screen, waitFor, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { RefundRequestStatus, SellerLedgerEntryKind } from '@/services/enums/payouts'
import { PayoutPaymentStatus } from '@/services/enums/store'
import { readyButton as button, LOST_ANSWER, openScreen, seeChangedFigures } from '@/testScreen'
import { SELLERS } from '../../../stand-ins/service/demo/marketplace'
import { cardPayments } from '../../../stand-ins/service/features/payouts/payments'
import { platformSettings } from '../../../stand-ins/service/features/payouts/platformSettings'
import { refundRequests } from '../../../stand-ins/service/features/payouts/refunds'
import { ledgerOf, post } from '../../../stand-ins/service/features/payouts/sellerLedger'
import { tenants } from '../../../stand-ins/service/people'
import { createService } from '../../../stand-ins/service/service'

const question = async () => within(await screen.findByRole('alertdialog'))

test('a debt is added once, whether its answer got lost or a colleague has just added it', async () => {
  const service = createService({ log: () => {} })
  const seller = tenants(service).getBy({ name: SELLERS.home })
  const { user } = await openScreen('/admin/marketplace-payments', { service, person: 'admin' })
  const amountField = async () => {
    await user.click(await screen.findByRole('tab', { name: 'Mahsup Bakiyeleri' }))
    await user.click(await screen.findByRole('button', { name: new RegExp(SELLERS.home) }))
    await screen.findByText('Kargo farkı')
    return screen.findByLabelText('Eklenecek borç tutarı (TL)')
  }
  let amount = await amountField()
  const entriesOf = (debt: number) => ledgerOf(seller).entries.filter(entry => entry.amount === debt)
  // A colleague is quicker.
  await user.type(amount, '7')
  await user.type(screen.getByLabelText('Gerekçe'), 'İkinci kargo')
  await user.click(await button('Borç ekle'))
  post(seller, SellerLedgerEntryKind.Manual, 7, { reason: 'İkinci kargo' })
  await user.click((await question()).getByRole('button', { name: 'Borç ekle' }))
  await seeChangedFigures()
  expect(entriesOf(7)).toHaveLength(1)
  await user.click((await question()).getByRole('button', { name: 'Vazgeç' }))

  await user.clear(amount)
  await user.clear(screen.getByLabelText('Gerekçe'))
  await user.type(amount, '12,50')
  await user.type(screen.getByLabelText('Gerekçe'), 'Eksik ürün')
  const press = async () => {
    await user.click(await button('Borç ekle'))
    await user.click((await question()).getByRole('button', { name: 'Borç ekle' }))
    await waitFor(() => expect(screen.queryByRole('alertdialog')).toBeNull())
  }
  service.next.drop('/admin/marketplace/adjustments')
  await press()
  await screen.findByText(LOST_ANSWER)
  // The administrator looks for the debt on the payments tab before retrying.
  await user.click(screen.getByRole('tab', { name: 'Ödemeler' }))
  amount = await amountField()
  expect(amount).toHaveProperty('value', '12,50')
  await press()
  await waitFor(() => expect(amount).toHaveProperty('value', ''))
  expect(entriesOf(12.5)).toHaveLength(1)
})

const { NeedsAdmin, Rejected, Succeeded } = RefundRequestStatus

/** Opens a payment from a refund request of 64.50 lira. */
async function openPayment(otherRequests: readonly (readonly [number, RefundRequestStatus])[] = []) {
  const service = createService({ log: () => {} })
  const { restaurant } = service.demo
  const payment = cardPayments(restaurant).getBy({ status: PayoutPaymentStatus.Held })
  const add = (amount: number, status: RefundRequestStatus) =>
    refundRequests(restaurant).add({ paymentId: payment.id, amount, status })
  for (const request of [[64.5, NeedsAdmin] as const, ...otherRequests]) add(...request)
  const { user, settled } = await openScreen('/admin/marketplace-payments', { service, person: 'admin' })
  await user.click(await screen.findByRole('tab', { name: 'İade Talepleri' }))
  await user.click(await screen.findByText('64,50 ₺'))
  return { payment, add, user, settled }
}

test('a manual refund warns of the automatic refunds that are still open', async () => {
  const { payment, add, user } = await openPayment([
    [10, Rejected],
    [30, Succeeded],
  ])
  await user.click(await button('PayTR iadesi yap'))
  const warning = 'Bu ödemenin 74,50 ₺ tutarında açık iade talebi var. Elle iade buna eklenir.'
  await screen.findByText(warning)
  await user.type(screen.getByLabelText(/^İade tutarı/), '10')
  await user.type(screen.getByLabelText(/^Gerekçe/), 'Eksik ürün')
  await user.click(await button('Devam'))
  expect((await question()).getByText(/Devam edilsin mi/).textContent).toContain(warning)
  add(5, Rejected)
  await user.click((await question()).getByRole('button', { name: 'Onayla ve uygula' }))
  await seeChangedFigures()
  expect((await question()).getByText(/Devam edilsin mi/).textContent).toContain('79,50 ₺ tutarında açık')
  expect(payment.refunded).toBe(0)
})

test('a colleague’s refund holds back the one that is typed meanwhile, but none that is begun later', async () => {
  const { payment, user } = await openPayment()
  const begin = async () => {
    await user.click(await button('PayTR iadesi yap'))
    await user.type(screen.getByLabelText(/^İade tutarı/), '10')
    await user.type(screen.getByLabelText(/^Gerekçe/), 'Eksik ürün')
  }
  const colleagueRefunds = async (refunded: number) => {
    payment.refunded = refunded
    await user.click(await within(screen.getByRole('dialog')).findByRole('button', { name: 'Yenile', busy: false }))
    await screen.findByText(`${refunded},00 ₺`)
  }
  const send = async () => {
    await user.click(await button('Devam'))
    await user.click((await question()).getByRole('button', { name: 'Onayla ve uygula' }))
  }
  await begin()
  await colleagueRefunds(10)
  await send()
  await seeChangedFigures()
  expect(payment.refunded).toBe(10)
  await user.click((await question()).getByRole('button', { name: 'Onayla ve uygula' }))
  await screen.findByText('20,00 ₺')
  expect(payment.refunded).toBe(20)
  await colleagueRefunds(30)
  await begin()
  await send()
  await waitFor(() => expect(payment.refunded).toBe(40))
})

test('a second press on the chosen action leaves what was typed for it', async () => {
  const { user } = await openPayment()
  await user.click(await button('PayTR iadesi yap'))
  await user.type(screen.getByLabelText(/^İade tutarı/), '10')
  await user.click(await button('PayTR iadesi yap'))
  expect(screen.getByLabelText(/^İade tutarı/)).toHaveProperty('value', '10')
})

test('the reason for a decision about an account stays until it is sent or dropped', async () => {
  const { user } = await openScreen('/admin/marketplace-accounts', { person: 'admin' })
  await user.click(await button('Tümü'))
  await user.click((await screen.findAllByText('Onaylı', { selector: 'td *' }))[0] ?? document.body)
  await user.click(await button('Askıya al'))
  await user.type(screen.getByLabelText(/^Gerekçe/), 'IBAN başkasına ait')
  await user.click(await button('Askıya al'))
  expect(screen.getByLabelText(/^Gerekçe/)).toHaveProperty('value', 'IBAN başkasına ait')
})

test('an alarm that came while another one was being closed stays open', async () => {
  const { payment, user } = await openPayment()
  Object.assign(payment, { hasPaymentAlert: true, lastError: 'DOUBLE_PAY_ALERT: iki talimat' })
  await user.click(await within(screen.getByRole('dialog')).findByRole('button', { name: 'Yenile', busy: false }))
  await user.click(await button(/^Alarmı Kapat/))
  await user.type(screen.getByLabelText(/^Gerekçe/), 'Panelden teyit edildi')
  await user.click(await button('Devam'))
  payment.lastError = 'REFUND_RECONCILIATION: iade farkı'
  await user.click((await question()).getByRole('button', { name: 'Onayla ve uygula' }))
  await seeChangedFigures()
  expect(payment.hasPaymentAlert).toBe(true)
})

test('a question about stopping the transfers never starts them, even if a colleague has stopped them meanwhile', async () => {
  const service = createService({ log: () => {} })
  const settings = platformSettings(service).single
  const { user } = await openScreen('/admin/marketplace-settings', { service, person: 'admin' })
  await user.click(await button('Transferleri Durdur'))
  settings.transfersPaused = true
  await user.click(await button('Bağlantıyı test et'))
  await button('Transferleri Yeniden Başlat')
  await user.click((await question()).getByRole('button', { name: 'Durdur' }))
  await screen.findByText('Transferler DURDURULDU')
  expect(settings.transfersPaused).toBe(true)
})

test('a setting that is put back after a lost answer is stored again', async () => {
  const service = createService({ log: () => {} })
  const settings = platformSettings(service).single
  settings.isEnabled = true
  const { user } = await openScreen('/admin/marketplace-settings', { service, person: 'admin' })
  const isEnabled = await screen.findByRole('checkbox', { name: /^Pazaryeri etkin/ })
  const save = async () => {
    await user.click(isEnabled)
    await user.click(await button('Kaydet'))
    return within(await screen.findByRole('alertdialog')).getByRole('button', { name: 'Kaydet' })
  }
  const confirm = await save()
  // The first request reads the settings, the second one saves them.
  service.next.hold('/admin/marketplace/settings')()
  service.next.drop('/admin/marketplace/settings')
  await user.click(confirm)
  await screen.findByText(LOST_ANSWER)
  expect(settings.isEnabled).toBe(false)
  await user.click(await save())
  await screen.findByText('Pazaryeri ayarları kaydedildi')
  expect(settings.isEnabled).toBe(true)
})

test('a reason for a refund request stays although newer requests push it off the page', async () => {
  const { add, user, settled } = await openPayment()
  await user.click(within(screen.getByRole('dialog')).getByRole('button', { name: 'Kapat' }))
  const row = (await screen.findByText('64,50 ₺')).closest('tr') ?? document.body
  await user.click(within(row).getByRole('button', { name: 'İade gerekmiyor (kapat)' }))
  await user.type(await screen.findByLabelText(/^Gerekçe/), 'Elden ödendi')
  await settled()
  for (let index = 0; index < 25; index++) add(1, Rejected).createdAt = '2099-01-01T12:00:00Z'
  await user.click(await button('Devam'))
  await user.click((await question()).getByRole('button', { name: 'Onayla ve uygula' }))
  await screen.findByText('İade talebi kapatıldı (iade gerekmedi)')
})

test.each([
  [404, {}, 'Pazaryeri yönetimi bu sunucuda henüz etkin değil'],
  [404, { errorCode: 'TENANT_NOT_FOUND' }, 'Hesaplar yüklenemedi'],
  [403, { error: 'Yetkiniz yok.' }, 'Hesaplar yüklenemedi'],
])('an answer of %i with %o is not shown as an empty list', async (status, body, title) => {
  const service = createService({ log: () => {} })
  service.next.answer(status, body, '/admin/marketplace/accounts')
  const { user } = await openScreen('/admin/marketplace-accounts', { service, person: 'admin' })
  await screen.findByText(title)
  await user.click(await button('Tekrar Dene'))
  await screen.findByText(SELLERS.home)
})
