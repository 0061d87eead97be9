/*
 * Follows delivery orders through a courier fleet: the fleet sets its courier fees, the restaurant
 * hands an order over, and the fleet assigns it, delivers it and settles with the courier. The
 * owner's and the fleet's pages share one service, so a step on one shows up on the other. The
 * steps build on each other: the fees saved first decide the later sums, and two more orders
 * change while the fleet's screen is outdated.
 */
import { expect, test } from 'vitest'
import { customerCancels } from '../stand-ins/service/demo/courier'
import { addOrder, announce, type DemoCourierOrder } from '../stand-ins/service/features/courier/orderProgress'
import { fleetCourierDelivers } from '../stand-ins/service/features/fleet/fleetOrders'
import { createService } from '../stand-ins/service/service'
import { clientOf } from '../stand-ins/service/testClient'
import { openOffice } from './office'
import { button, chooseFrom, dialog, goTo, holdReads, readMessage, see } from './steps'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const open = openOffice(service)

test('an order rides with the fleet', async () => {
  const fleet = await open(people.reseller.email)
  await fleet.getByRole('link', { name: 'Kurye Ücretleri' }).click()
  const fees = fleet.getByRole('row').filter({ hasText: restaurant.name })
  await button(fees, 'Düzenle').click()
  const form = dialog(fleet, `Kurye Ücreti — ${restaurant.name}`)
  await form.getByLabel('Aktif').check()
  await form.getByLabel('Taban Ücret (₺) *').fill('50')
  const addTier = async (place: number, km: string, fee: string) => {
    await button(form, 'Kademe Ekle').click()
    await form.getByLabel("km'ye kadar").nth(place).fill(km)
    await form.getByLabel('Ücret (₺)', { exact: true }).nth(place).fill(fee)
  }
  await addTier(0, '3', '40')
  // This tier and the next both have no upper limit, which is one too many, so saving must be
  // blocked. Deleting the one at place 1 leaves 40 up to 3 km and 90 beyond.
  await addTier(1, '', '70')
  await addTier(2, '', '90')
  await see(form, 'En fazla bir tane "ve üzeri" (üst sınırsız) kademe olabilir.')
  await expect.poll(() => button(form, 'Kaydet').isDisabled()).toBe(true)
  await button(form, 'Kademeyi sil').nth(1).click()
  await button(form, 'Kaydet').click()
  await see(fleet, 'Kurye ücreti kaydedildi')
  await see(fees, '≤3km: ₺40,00 · >: ₺90,00')

  const owner = await open(people.owner.email)
  await owner.getByRole('button', { name: /^Restoran/ }).click()
  const card = (name: string) => owner.getByRole('listitem').filter({ hasText: name })
  // The returned record must be the one the service goes on changing, because its `fleet` is read
  // again later. 2 km falls into the first tier, and 75 differs from every fee entered above, so
  // the 40 shown later comes from that tier.
  const order = (customerName: string) => {
    const details = { isManual: true, customerName, distanceKm: 2, courierFee: 75, totalAmount: 240 }
    const added = addOrder(restaurant, details)
    announce(service, restaurant, added, [])
    return added
  }
  const first = order('Nil Arca')
  await card('Nil Arca').waitFor()
  await goTo(owner, `/courier/orders/${first.id}`)
  await button(owner, 'Havuza Gönder').click()
  await button(owner.getByRole('alertdialog'), 'Onayla').click()
  await see(owner, 'Kurye Aranıyor')

  await fleet.getByRole('link', { name: 'Filo Siparişleri' }).click()
  const row = ({ customerName }: DemoCourierOrder) => fleet.getByRole('row').filter({ hasText: customerName })
  await see(row(first), 'Kurye Aranıyor')
  await button(row(first), 'Detay').click()
  const detail = dialog(fleet, 'Sipariş Detayı')
  await see(detail, 'Kurye ücreti: ₺40,00')
  await button(detail, 'Kurye Ata').click()
  const assigning = dialog(fleet, 'Kurye Ata / Yönlendir')
  await button(assigning, 'Ata').click()
  await see(assigning, 'Lütfen bir kurye seçin')
  await chooseFrom(fleet, 'Kurye Seç', 'yusuf')
  await button(assigning, 'Ata').click()
  await see(fleet, 'Kurye atandı')
  await goTo(owner, '/dashboard')
  await see(card('Nil Arca'), 'Yusuf Kılıç')

  await fleet.getByRole('link', { name: 'Filo Raporları' }).click()
  const pending = async () => (await fleet.getByText('Bekleyen Kurye Ödemesi').locator('..').innerText()).split('\n')[1]
  // Turns a shown amount into a number: "₺1.234,50" becomes "1234,50" and then 1234.5. Missing
  // text gives 0, so the poll below goes on until an amount is there.
  const lira = (text = '') => Number(text.replace(/[^\d,]/g, '').replace(',', '.'))
  await expect.poll(async () => lira(await pending())).toBeGreaterThan(0)
  const before = lira(await pending())

  await fleet.getByRole('link', { name: 'Filo Siparişleri' }).click()
  await button(row(first), 'Durum').click()
  const status = dialog(fleet, 'Durum Değiştir')
  await status.getByLabel('Yeni Durum').selectOption('Teslim Edildi')
  await button(status, 'Güncelle').click()
  await see(fleet, 'Sipariş durumu güncellendi')
  // The owner's page has stayed on the dashboard since the assignment, so the order must move
  // there without a reload.
  await owner.getByRole('region', { name: 'Tamamlandı' }).getByText('Nil Arca').waitFor()

  // The courier gets a second order after the report was loaded.
  const api = clientOf(service, people.reseller)
  const pool = clientOf(service, people.owner)
  const courier = (await api.get('/fleet/couriers?search=yusuf')).data.items[0]
  const second = order('Oya Sel')
  await pool.put(`/courier/orders/${second.id}/status`, { status: 3 })
  await api.post(`/fleet/manage/orders/${restaurant.id}/${second.id}/assign`, { fleetCourierId: courier.id })
  await fleet.getByRole('link', { name: 'Filo Raporları' }).click()
  // Two orders have moved on since `before` was read, the first delivered and the second assigned,
  // yet the sum rises by a single fee of 40.
  await expect.poll(async () => lira(await pending())).toBe(before + 40)
  const report = fleet.getByRole('row').filter({ hasText: 'Yusuf Kılıç' })
  const earnings = async () => lira(await report.getByRole('cell').first().innerText())
  const earned = await earnings()
  await button(report, 'Ödendi İşaretle').click()
  // The report's reads are held until `refresh()`, so the fleet confirms a payment based on the
  // old earnings while the second delivery has already added 40. The hold must start before the
  // delivery, or the page could catch up and the refusal wouldn't appear.
  const refresh = await holdReads(fleet, /fleet\/reports/)
  fleetCourierDelivers(service, restaurant, second)
  const question = fleet.getByRole('alertdialog')
  await button(question, 'Ödendi İşaretle').click()
  refresh()
  await readMessage(fleet, 'Kayıt bu arada değişti. Yeni durumu kontrol edip tekrar basın.')
  await expect.poll(earnings).toBe(earned + 40)
  expect(second.fleet?.isPaidToCourier).toBe(false)
  await button(question, 'Ödendi İşaretle').click()
  await see(fleet, /^\d+ teslimattan \d+ tanesi işaretlendi; kalanı önceden kapanmıştı\.$/)
  expect([first.fleet?.isPaidToCourier, second.fleet?.isPaidToCourier]).toEqual([true, true])

  const third = order('Ziya Ok')
  await pool.put(`/courier/orders/${third.id}/status`, { status: 3 })
  await fleet.getByRole('link', { name: 'Filo Siparişleri' }).click()
  await button(row(third), 'Durum').click()
  // `status` is a locator, looked up anew at each use, so it also finds this newly opened dialog.
  // The customer cancels while it is open, and the update must then be refused.
  await status.getByLabel('Yeni Durum').selectOption('Yolda')
  customerCancels(service, restaurant, third)
  await button(status, 'Güncelle').click()
  await see(fleet, 'Sipariş başka bir işlemle değişti (ör. müşteri iptal etti) — liste yenilendi.')
  await status.waitFor({ state: 'detached' })
  await see(row(third), 'İptal')
})
